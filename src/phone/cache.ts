/** Files that the app has put aside to have them at hand; the browser looks after its own. */
const entries = async () => {
  if (!('caches' in window)) return []
  const stores = await Promise.all((await caches.keys()).map(name => caches.open(name)))
  return (await Promise.all(stores.map(store => store.matchAll()))).flat()
}
export async function cacheSize() {
  const sizes = await Promise.all((await entries()).map(async entry => (await entry.blob()).size))
  return sizes.reduce((sum, size) => sum + size, 0)
}
export async function clearCache() {
  if ('caches' in window) await Promise.all((await caches.keys()).map(name => caches.delete(name)))
}
