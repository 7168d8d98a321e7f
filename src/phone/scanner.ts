/** The phone's code scanner: a layer over the app reads the camera's picture, one from the album, or what is typed. */
import { shallowRef } from 'vue'
import { premissionCheck } from './permission'

/** Ends the scan under way, with the text found if any. */
export const scanning = shallowRef<(text?: string) => void>()

/** The text of a QR code or barcode; undefined when the user gives up. */
export async function scan() {
  if ((await premissionCheck('CAMERA_EXTERNAL_STORAGE')) !== 1) return undefined
  scanning.value?.()
  return new Promise<string | undefined>(done => {
    scanning.value = text => {
      scanning.value = undefined
      done(text)
    }
  })
}

interface Detector {
  detect(picture: ImageBitmapSource): Promise<{ rawValue: string }[]>
}
const loadReader = async (): Promise<Detector> => new (await import('qr/decode.js')).BarcodeDetector()
const { BarcodeDetector } = globalThis as { BarcodeDetector?: new () => Detector }
let reader = BarcodeDetector && Promise.resolve(new BarcodeDetector())

/** The text of the code in a picture, if it holds one. Where the browser has no reader, ours knows QR codes only. */
export async function codeIn(picture: ImageBitmapSource) {
  try {
    return (await (await (reader ??= loadReader())).detect(picture))[0]?.rawValue
  } catch {
    reader = undefined // some phones have the browser's reader, but not what it needs
    return undefined
  }
}
