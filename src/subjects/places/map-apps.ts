/** Hands a destination over to a map app. */
import { typeInfo } from '@/subjects/banners/api'
import { within } from '@/kit/busy'
import { openApp } from '@/phone/device'
import { alert, asked, cancel, during, frontPage, sheet } from '@/phone/feedback'
import { platform } from '@/phone/system'
import { call } from '@/wire/ask'
import { mapAddresses, type Point } from './map-addresses'

/** Says so when there is no such app, unless the user has gone on to another page meanwhile. */
async function handOver(address: string, missing: string) {
  const page = frontPage.value
  if ((await openApp(address)) || page !== frontPage.value) return
  void alert(missing)
  const told = asked.at(-1)!
  // Safari asks before it opens an app: whoever says yes late finds no wrong word on return
  document.addEventListener('visibilitychange', () => cancel(told), { once: true })
}

/** Lets the user choose a map app. Without a position of one's own the first two are empty. */
export async function $openMap(fromLat: Point, fromLng: Point, name: string, toLat: Point, toLng: Point) {
  const kind = call(typeInfo, { scene: 'baidu' }) // arrives while the user chooses
  const system = platform()
  const apps = (coordinates = '') => mapAddresses(system, { fromLat, fromLng, name, toLat, toLng }, coordinates)
  const chosen = await sheet({ title: '选择地图应用', items: apps().map(([app]) => app) })
  if (chosen < 0) return
  // Only this app's address names the kind of coordinates. The others mustn't wait: Safari opens them right after the tap.
  const reply = apps()[chosen]![0] === '百度地图' ? await during('', within(3000, kind)) : undefined
  const [, address] = apps((reply?.ok && reply.data[0]?.type) || 'gcj02')[chosen]!
  await handOver(address, system === 'android' ? '本机未安装该地图APP' : '本机未安装指定的地图应用')
}

/** Plans the way to a shop, whose position always comes as Chinese maps count it. */
export async function planWay(
  from: { latitude: Point; longitude: Point } | undefined,
  shop: { name: string; latitude: Point; longitude: Point },
) {
  const way = { fromLat: from?.latitude ?? '', fromLng: from?.longitude ?? '', name: shop.name }
  const apps = mapAddresses(platform(), { ...way, toLat: shop.latitude, toLng: shop.longitude }, 'gcj02', true)
  const chosen = apps[await sheet({ title: '选择地图应用', items: apps.map(([app]) => app) })]
  if (chosen) await handOver(chosen[1], '本机未安装指定的地图应用')
}
