/** Where the phone is, in the coordinates that Chinese maps use (GCJ-02), with the place's name. */
import { settings } from '@/settings'

export interface Place {
  latitude: number
  longitude: number
  address: { province: string; city: string; district: string; street?: string; streetNum?: string; poiName?: string }
}
/** 22: the user doesn't allow it; 2: the phone's service gives nothing; 3: it takes too long; 0: nobody knows the place. */
export class NoPosition extends Error {
  constructor(readonly code: number) {
    super(`no position: ${code}`)
  }
}

/** The phone's location service; a browser has one on secure pages only. */
export const isLocationOn = () => !!settings.fixedPlace || ('geolocation' in navigator && isSecureContext)

const read = () =>
  new Promise<{ latitude: number; longitude: number }>((found, failed) => {
    const [latitude, longitude] = settings.fixedPlace.split(',').map(Number)
    if (latitude && longitude) return found({ latitude, longitude })
    if (!navigator.geolocation) return failed(new NoPosition(2))
    setTimeout(() => failed(new NoPosition(3)), 20_000) // the browser's own limit waits for an answer to its question
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => found(toGcj02(coords.latitude, coords.longitude)),
      ({ code }) => failed(new NoPosition(code === 1 ? 22 : code)),
      { timeout: 8000, maximumAge: 60_000 },
    )
  })

/** One fix with its address; throws NoPosition. */
export async function locate(): Promise<Place> {
  const place = await read()
  return { ...place, address: await addressOfPlace(place.latitude, place.longitude) }
}
async function askAddresses<T>(path: string, fields: Record<string, string | number>) {
  try {
    const query = new URLSearchParams(Object.entries(fields).map(([key, value]) => [key, String(value)]))
    const response = await fetch(`${settings.addressHost}${path}?${query}`, { signal: AbortSignal.timeout(8000) })
    if (response.ok) return (await response.json()) as T
  } catch {
    // said below
  }
  throw new NoPosition(0)
}
export async function addressOfPlace(latitude: number, longitude: number): Promise<Place['address']> {
  const found = await askAddresses<Partial<Place['address']> | null>('', { latitude, longitude })
  if (!found?.city) throw new NoPosition(0) // at sea, say
  const { province, city, district } = found
  return { ...found, province: province ?? '', city, district: district ?? '' } // some cities have no districts
}

/** A place with a name, and its whole address in one text: "四川省成都市锦江区红星路三段1号". */
export interface NamedPlace {
  name: string
  address: string
  latitude: number
  longitude: number
}
/** Places that a word may mean, or without one those around; the nearest first. Throws NoPosition. */
export async function findPlaces(word: string, latitude: number, longitude: number) {
  const found = await askAddresses<NamedPlace[]>('/search', { word, latitude, longitude })
  if (!Array.isArray(found)) throw new NoPosition(0)
  return found
}

/** The published approximation of the shift between GPS and Chinese map coordinates; none outside China. */
function toGcj02(latitude: number, longitude: number) {
  if (longitude < 72.004 || longitude > 137.8347 || latitude < 0.8293 || latitude > 55.8271)
    return { latitude, longitude }
  const x = longitude - 105
  const y = latitude - 35
  const { sin, cos, sqrt, abs, PI } = Math
  const waves = (20 * sin(6 * x * PI) + 20 * sin(2 * x * PI)) * (2 / 3)
  const north =
    -100 +
    2 * x +
    3 * y +
    0.2 * y * y +
    0.1 * x * y +
    0.2 * sqrt(abs(x)) +
    waves +
    ((20 * sin(y * PI) + 40 * sin((y / 3) * PI) + 160 * sin((y / 12) * PI) + 320 * sin((y * PI) / 30)) * 2) / 3
  const east =
    300 +
    x +
    2 * y +
    0.1 * x * x +
    0.1 * x * y +
    0.1 * sqrt(abs(x)) +
    waves +
    ((20 * sin(x * PI) + 40 * sin((x / 3) * PI) + 150 * sin((x / 12) * PI) + 300 * sin((x / 30) * PI)) * 2) / 3
  const a = 6378245
  const ee = 0.006693421622965943
  const radians = (latitude / 180) * PI
  const magic = 1 - ee * sin(radians) ** 2
  return {
    latitude: latitude + (north * 180) / (((a * (1 - ee)) / (magic * sqrt(magic))) * PI),
    longitude: longitude + (east * 180) / ((a / sqrt(magic)) * cos(radians) * PI),
  }
}
