// Brings the app back when one of its system notices is tapped, and tells it which. A closed app opens on the page meant.
addEventListener('notificationclick', event => {
  event.notification.close()
  const { payload, address } = event.notification.data
  const open = async () => {
    const windows = await clients.matchAll({ type: 'window', includeUncontrolled: true })
    // Not the web pages that show inside the app or beside it
    const app = windows.find(
      ({ frameType, url }) => frameType === 'top-level' && /^\/(pages\/|$)/.test(new URL(url).pathname),
    )
    if (!app) return clients.openWindow(address)
    await app.focus()
    app.postMessage(payload)
  }
  event.waitUntil(open())
})
