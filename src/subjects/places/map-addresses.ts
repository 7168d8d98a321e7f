import { settings } from '@/settings'

export type Point = number | string
export interface Way {
  fromLat: Point
  fromLng: Point
  name: string
  toLat: Point
  toLng: Point
}

/**
 * The address that opens each app, in the order of the sheet. The name alone is encoded; the rest stays readable. Amap
 * on Android shows the place, unless it is to plan the way.
 */
export function mapAddresses(
  system: 'android' | 'ios',
  way: Way,
  coordinates: string,
  planned = false,
): [app: string, address: string][] {
  const { fromLat, fromLng, toLat, toLng } = way
  const name = encodeURIComponent(way.name)
  if (system === 'android')
    return [
      [
        '百度地图',
        `baidumap://map/direction?destination=name:${name}%7Clatlng:${toLat},${toLng}&coord_type=${coordinates}&mode=driving&src=andr.baidu.openAPIdemo`,
      ],
      [
        '高德地图',
        planned
          ? `amapuri://route/plan/?did=&dlat=${toLat}&dlon=${toLng}&dev=1&t=0`
          : `androidamap://viewMap?sourceApplication=appname&poiname=${name}&lat=${toLat}&lon=${toLng}&dev=0`,
      ],
      ['腾讯地图', `qqmap://map/routeplan?type=drive&to=${name}&tocoord=${toLat},${toLng}&referer=${settings.mapKey}`],
    ]
  return [
    ['Apple地图', `https://maps.apple.com/?q=${name}&ll=${toLat},${toLng}&spn=0.008766,0.019441`],
    [
      '百度地图',
      `baidumap://map/marker?location=${toLat},${toLng}&title=${name}&content=${name}&src=ios.baidu.openAPIdemo&coord_type=${coordinates}`,
    ],
    ['高德地图', `iosamap://viewMap?sourceApplication=applicationName&poiname=${name}&lat=${toLat}&lon=${toLng}&dev=0`],
    [
      '腾讯地图',
      `qqmap://map/routeplan?type=drive&from=${encodeURIComponent('当前位置')}&fromcoord=${fromLat},${fromLng}&to=${name}&tocoord=${toLat},${toLng}&referer=${settings.mapKey}`,
    ],
  ]
}
