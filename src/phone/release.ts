/** Whether the server has a newer release: the code of this one is gone then, and only a fresh start helps. */
export async function isOutdated() {
  const running = document.querySelector<HTMLScriptElement>('script[type=module][src]')
  try {
    const page = await (await fetch('/', { cache: 'no-store', signal: AbortSignal.timeout(5000) })).text()
    return !!running && page.includes('id="app"') && !page.includes(new URL(running.src).pathname)
  } catch {
    return false
  }
}
