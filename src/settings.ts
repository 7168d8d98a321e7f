/**
 * Hosts, names and ids. Each default fits the stand-in back end; a build for another one sets
 * the variable named beside it.
 */
const given = (import.meta.env ?? {}) as Record<string, string | undefined>
const set = (name: string, fallback: string) => given[`VITE_${name}`] ?? fallback

export const settings = {
  appName: set('APP_NAME', 'Zelvio养车'),
  /** How the app calls itself in payment and share requests. */
  wireName: set('WIRE_NAME', 'qarvonix'),

  /** The back end's API. */
  app_url: set('API_HOST', '/api'),
  /** Agreements, share pages, campaign pages and some data files. */
  webHost: set('WEB_HOST', '/web'),
  /** Version texts and the Android package. */
  downloadHost: set('DOWNLOAD_HOST', '/download'),
  /** The remote list of cities. */
  dataHost: set('DATA_HOST', '/data'),
  /** Fixed pictures and the voice prompts. */
  imageHost: set('IMAGE_HOST', '/pictures'),
  uploadHost: set('UPLOAD_HOST', '/upload'),
  /** Answers a position with its province, city and district, and at /search a word with places. */
  addressHost: set('ADDRESS_HOST', '/address'),
  /** Map pictures by zoom and place; {z}, {x} and {y} are filled in. */
  mapTiles: set('MAP_TILES', '/tiles/{z}/{x}/{y}.svg'),
  /** A style of one's own at the map service, put in the place of {style} in the address above. */
  mapStyle: set('MAP_STYLE', ''),
  /** Pushes reach the browser over an event stream. */
  pushHost: set('PUSH_HOST', '/push'),
  /** 16 signs; whoever writes share texts for the app has the same. */
  shareKey: set('SHARE_KEY', 'DevelopShareKey1'),

  /** The messaging service: its application, its administration API and its own client address. */
  SDKAppID: Number(set('IM_APP_ID', '1400000000')),
  imAdminHost: set('IM_ADMIN_HOST', '/im'),
  monitorHost: set('MONITOR_HOST', '/monitor'),
  monitorId: set('MONITOR_ID', 'carownerappmonitor'),
  /** Written into the addresses that open a map app. */
  mapKey: set('MAP_KEY', 'DEVEL-DEVEL-DEVEL-DEVEL-DEVEL-DEVEL'),
  /** Where the app is to be had, for Android and for iOS. */
  downloadPage: set('DOWNLOAD_PAGE', '/download/user/app.html'),
  appStore: set('APP_STORE', '/download/user/store.html'),

  /** WeChat's mini-program in which users agree to be paid. */
  payoutProgram: set('PAYOUT_PROGRAM', 'wxpayout'),
  /** The platform's customer service, for shops that have no number of their own. */
  servicePhone: set('SERVICE_PHONE', '4000288288'),
  /** Advice on the shuttle service. */
  shuttlePhone: set('SHUTTLE_PHONE', '400-028-8266'),
  /** The company that runs the platform, what it says of its rights, and its operating licence. */
  company: set('COMPANY', `${set('APP_NAME', 'Zelvio养车')}平台`),
  rights: set('RIGHTS', '版权所有，保留一切权利'),
  licence: set('LICENCE', '增值电信业务经营许可证：演示-20250001'),
  /** "latitude,longitude" to use instead of the phone's own position. */
  fixedPlace: set('FIXED_PLACE', ''),
  /** Further hosts whose web pages may talk to the app, comma-joined. */
  trustedHosts: set('TRUSTED_HOSTS', ''),
  version: set('VERSION', '1.0.0'),
}
