/** Pictures from the camera or the album. */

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
