/** Pictures from the camera or the album. */
import { sheet } from './feedback'
import { platform } from './system'

/** Lets the user pick pictures; none when the choice is given up. */
export function choosePictures(most = 1, { camera = false } = {}) {
  return new Promise<File[]>(done => {
    const input = Object.assign(document.createElement('input'), {
      type: 'file',
      accept: 'image/*',
      multiple: most > 1,
    })
    if (camera) input.setAttribute('capture', 'environment')
    input.onchange = () => done([...(input.files ?? [])].slice(0, most))
    input.oncancel = () => done([])
    input.click()
  })
}

/** Pictures from the camera or the album, as the user says; none when that is given up. */
export async function takePictures(most = 1) {
  if (platform() === 'ios') return choosePictures(most) // its own chooser offers the camera, too
  const way = await sheet({ items: ['拍照', '从相册选择'] })
  return way < 0 ? [] : choosePictures(way ? most : 1, { camera: !way })
}
