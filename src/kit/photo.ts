/** The photo of a document: one picture, taken or picked, and its way to the upload host. */
import { during } from '@/phone/feedback'
import { takePictures } from '@/phone/media'
import { premissionCheck } from '@/phone/permission'
import { upload } from '@/wire/upload'

/** Undefined when the user gives up. */
export async function takePhoto() {
  if ((await premissionCheck('CAMERA_EXTERNAL_STORAGE')) !== 1) return undefined
  return (await takePictures())[0]
}
/** Its address; undefined after a failure, which the caller tells. */
export const sendPhoto = (photo: File) => during('上传中', upload(photo), true)
