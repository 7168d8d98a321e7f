/** The map under MapView: streets from the tile host, and pins and lines on one canvas, quick however many there are. */
import { map as createMap, point, tileLayer, type LeafletMouseEvent } from 'leaflet'
import 'leaflet/dist/leaflet.css'
import { settings } from '@/settings'

type Degrees = number | string
export interface Spot {
  latitude: Degrees
  longitude: Degrees
}
/** A pin stands with the middle of its foot on the spot; sizes are in points. */
export interface MapMarker extends Spot {
  id: number
  iconPath: string
  width: number
  height: number
  alpha?: number
}
export interface MapLine {
  points: Spot[]
  width: number
  /** The accent colour unless given. */
  color?: string
}

interface MapEvents {
  tap: (place: { latitude: number; longitude: number }) => void
  markertap: (id: number) => void
}
/** A finger hits the nearest pin within this many points of its middle. */
const reach = 22

export function openMap(box: HTMLElement, { latitude, longitude }: Spot, events: MapEvents) {
  const map = createMap(box, {
    zoomControl: false,
    attributionControl: false,
    keyboard: false, // its focus would scroll the page
    // The canvas follows each step of a movement, but not the browser's own animations.
    zoomAnimation: false,
    doubleClickZoom: false,
    zoomSnap: 0,
    center: [Number(latitude), Number(longitude)],
    zoom: 13,
    minZoom: 5,
    maxZoom: 18,
  })
  tileLayer(settings.mapTiles.replace('{style}', settings.mapStyle)).addTo(map)

  const canvas = box.appendChild(document.createElement('canvas'))
  const pen = canvas.getContext('2d')!
  let markers: (MapMarker & { x: number; y: number })[] = []
  let lines: (MapLine & { path: { x: number; y: number }[] })[] = []

  /** Where a spot lies on a map of the whole world, once for all zooms. */
  const project = ({ latitude, longitude }: Spot) => map.project([Number(latitude), Number(longitude)], 0)
  function view() {
    const size = map.getSize()
    const scale = 2 ** map.getZoom()
    const centre = map.project(map.getCenter(), 0)
    return ({ x, y }: { x: number; y: number }) =>
      point((x - centre.x) * scale + size.x / 2, (y - centre.y) * scale + size.y / 2)
  }

  const pictures = new Map<string, HTMLCanvasElement | undefined>()
  /** Each picture is drawn once in its size, then copied; undefined while it loads. */
  function picture({ iconPath, width, height }: MapMarker) {
    const key = `${iconPath} ${width} ${height}`
    if (!pictures.has(key)) {
      pictures.set(key, undefined)
      const image = new Image()
      image.onload = () => {
        const copy = document.createElement('canvas')
        copy.width = width * devicePixelRatio
        copy.height = height * devicePixelRatio
        copy.getContext('2d')!.drawImage(image, 0, 0, copy.width, copy.height)
        pictures.set(key, copy)
        draw()
      }
      image.src = iconPath
    }
    return pictures.get(key)
  }

  function draw() {
    if (!canvas.isConnected) return // a picture has arrived after the page was closed
    const { x: width, y: height } = map.getSize()
    const place = view()
    const [across, down] = [Math.round(width * devicePixelRatio), Math.round(height * devicePixelRatio)]
    if (canvas.width !== across) canvas.width = across
    if (canvas.height !== down) canvas.height = down
    pen.setTransform(devicePixelRatio, 0, 0, devicePixelRatio, 0, 0)
    pen.clearRect(0, 0, width, height)
    pen.lineCap = pen.lineJoin = 'round'
    for (const line of lines) {
      pen.strokeStyle = line.color ?? '#fe5e42'
      pen.lineWidth = line.width
      pen.beginPath()
      for (const at of line.path.map(place)) pen.lineTo(at.x, at.y)
      pen.stroke()
    }
    for (const marker of markers) {
      const at = place(marker)
      if (at.x < -marker.width || at.y < 0 || at.x > width + marker.width || at.y > height + marker.height) continue
      const image = picture(marker)
      if (!image) continue
      pen.globalAlpha = marker.alpha ?? 1
      pen.drawImage(image, at.x - marker.width / 2, at.y - marker.height, marker.width, marker.height)
    }
    pen.globalAlpha = 1
  }
  map.on('move resize', draw)

  let still = false
  map.on('click', ({ containerPoint, latlng }: LeafletMouseEvent) => {
    const place = view()
    let nearest: MapMarker | undefined
    let least = reach
    for (const marker of still ? [] : markers) {
      const away = place(marker)
        .subtract([0, marker.height / 2])
        .distanceTo(containerPoint)
      if (away <= least) [nearest, least] = [marker, away]
    }
    if (nearest) events.markertap(nearest.id)
    else events.tap({ latitude: latlng.lat, longitude: latlng.lng })
  })
  map.on('dblclick', ({ containerPoint }: LeafletMouseEvent) => {
    if (still) return
    // What was tapped stays where it is.
    const centre = containerPoint.add(map.getSize().divideBy(2)).divideBy(2)
    map.flyTo(map.containerPointToLatLng(centre), Math.min(map.getZoom() + 1, map.getMaxZoom()), { duration: 0.3 })
  })
  const sized = new ResizeObserver(() => map.invalidateSize(false))
  sized.observe(box)

  return {
    show({ latitude, longitude }: Spot, zoom: number) {
      // A page empties its position while it looks for another.
      if (Number(latitude) && Number(longitude))
        map.setView([Number(latitude), Number(longitude)], zoom, { animate: false })
    },
    mark(pins: MapMarker[], strokes: MapLine[]) {
      // The first one is drawn last, on top of the others.
      markers = pins.map(marker => ({ ...marker, ...project(marker) })).reverse()
      lines = strokes.map(line => ({ ...line, path: line.points.map(project) }))
      draw()
    },
    /** Whether fingers move the map, or the page that it lies in. */
    hold(on: boolean) {
      still = on
      for (const handler of [map.dragging, map.touchZoom, map.scrollWheelZoom]) handler[still ? 'disable' : 'enable']()
    },
    close() {
      sized.disconnect()
      map.remove()
    },
  }
}
