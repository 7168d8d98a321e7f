/** The photo of a vehicle licence, and what the back end reads on it. */
import { ocrVehicleBaidu, type Licence } from './api'
import { during, toast } from '@/phone/feedback'
import { takePictures } from '@/phone/media'
import { premissionCheck } from '@/phone/permission'
import { call } from '@/wire/ask'
import { upload } from '@/wire/upload'

/** Takes or picks one picture and uploads it; its address, unless that was given up or failed. */
async function uploadPhoto() {
  const [photo] = await takePictures()
  if (!photo) return undefined
  const address = await during('上传中', upload(photo), true)
  if (!address) toast('上传失败，请重试')
  return address
}

async function read(imagePath: string) {
  const reply = await call({ ...ocrVehicleBaidu, path: `${ocrVehicleBaidu.path}?imagePath=${imagePath}` }, {})
  try {
    return reply.ok ? (JSON.parse(reply.data) as Licence | null) : null
  } catch {
    return null
  }
}
/** The photo's address and what stands on the licence; undefined when either failed. */
export async function photographLicence() {
  if ((await premissionCheck('CAMERA_EXTERNAL_STORAGE')) !== 1) return undefined
  const image = await uploadPhoto()
  if (!image) return undefined
  const licence = await during('识别中', read(image), true)
  if (licence) return { image, licence }
  return void toast('识别失败！')
}
