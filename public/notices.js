// Brings the app back when one of its system notices is tapped, and tells it which.
addEventListener('notificationclick', event => {
  event.notification.close()
  const open = async () => {
    const [app] = await clients.matchAll({ type: 'window', includeUncontrolled: true })
    if (!app) return clients.openWindow('/')
    await app.focus()
    app.postMessage(event.notification.data)
  }
  event.waitUntil(open())
})
