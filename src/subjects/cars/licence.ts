/** The photo of a vehicle licence, and what the back end reads on it. */
import { ocrVehicleBaidu, type Licence } from './api'
import { sendPhoto, takePhoto } from '@/kit/photo'
import { during, sayHere } from '@/phone/feedback'
import { call } from '@/wire/ask'

async function read(imagePath: string) {
  const reply = await call({ ...ocrVehicleBaidu, path: `${ocrVehicleBaidu.path}?imagePath=${imagePath}` }, {})
  try {
    return reply.ok ? (JSON.parse(reply.data) as Licence | null) : null
  } catch {
    return null
  }
}
/** The photo's address, and what stands on the licence unless that can't be read; undefined without a photo. */
export async function photographLicence() {
  const photo = await takePhoto()
  if (!photo) return undefined
  const say = sayHere()
  const image = await sendPhoto(photo)
  if (!image) return void say('上传失败，请重试')
  const licence = await during('识别中', read(image), true)
  if (!licence) say('识别失败！')
  return { image, licence }
}
