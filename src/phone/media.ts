/** Pictures and videos from the camera or the album. */
import { sheet, toast } from './feedback'
import { platform } from './system'

function choose(accept: string, most: number, camera: boolean) {
  return new Promise<File[]>(done => {
    const input = Object.assign(document.createElement('input'), { type: 'file', accept, multiple: most > 1 })
    if (camera) input.setAttribute('capture', 'environment')
    // iPhones clear away a field that stands nowhere, and the picture chosen with it
    input.hidden = true
    document.body.append(input)
    const settle = () => {
      removeEventListener('pointerdown', touched, true)
      input.remove()
      const files = [...(input.files ?? [])]
      if (files.length > most) toast(`本次最多添加${most}张`) // a browser lets one pick more
      done(files.slice(0, most))
    }
    input.onchange = input.oncancel = settle
    // Older phones don't tell that the choice was given up; others are back before the picture is
    const opened = performance.now()
    const touched = ({ timeStamp }: Event) => {
      if (timeStamp > opened + 1000) setTimeout(settle, 3000) // not for the second of two quick taps
    }
    addEventListener('pointerdown', touched, true)
    input.click()
  })
}
/** Lets the user pick pictures; none when the choice is given up. */
export const choosePictures = (most = 1, { camera = false } = {}) => choose('image/*', most, camera)
export const chooseVideo = async ({ camera = false } = {}) => (await choose('video/*', 1, camera))[0]

/** Pictures from the camera or the album, as the user says; none when that is given up. */
export async function takePictures(most = 1) {
  if (platform() === 'ios') return choosePictures(most) // its own chooser offers the camera, too
  const way = await sheet({ items: ['拍照', '从相册选择'] })
  return way < 0 ? [] : choosePictures(way ? most : 1, { camera: !way })
}

/** A video's length in seconds and its first frame; neither when the browser can't read it. */
export function readVideo(address: string) {
  return new Promise<{ seconds?: number; still?: Blob }>(done => {
    const video = Object.assign(document.createElement('video'), { muted: true, playsInline: true, preload: 'auto' })
    const finish = (still?: Blob | null) => {
      clearTimeout(late)
      done({ seconds: Number.isFinite(video.duration) ? video.duration : undefined, still: still ?? undefined })
      video.removeAttribute('src')
      video.load()
    }
    const late = setTimeout(finish, 4000) // some phones load no frame before it plays
    video.onerror = () => finish()
    video.onloadeddata = () => {
      const canvas = Object.assign(document.createElement('canvas'), {
        width: video.videoWidth,
        height: video.videoHeight,
      })
      canvas.getContext('2d')!.drawImage(video, 0, 0)
      canvas.toBlob(finish, 'image/jpeg', 0.7)
    }
    video.src = address
  })
}
