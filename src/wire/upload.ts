/** The way of pictures to the upload host. */
import { settings } from '@/settings'
import { token } from './session'

/** Shrinks a photo to what a screen can show. A long screenshot stays as wide as one reads it. */
async function shrink(file: File): Promise<Blob> {
  if (file.size < 300_000 || file.type === 'image/gif') return file
  try {
    const image = await createImageBitmap(file)
    const { width, height } = image
    const wanted = Math.max(1600 / Math.max(width, height), 1080 / Math.min(width, height))
    const scale = Math.min(1, wanted, Math.sqrt(16_000_000 / (width * height))) // iPhones draw no more
    const canvas = document.createElement('canvas')
    canvas.width = Math.round(width * scale)
    canvas.height = Math.round(height * scale)
    const pen = canvas.getContext('2d')!
    pen.fillStyle = '#fff' // under what is transparent
    pen.fillRect(0, 0, canvas.width, canvas.height)
    pen.drawImage(image, 0, 0, canvas.width, canvas.height)
    image.close()
    return await new Promise<Blob>(done => canvas.toBlob(blob => done(blob ?? file), 'image/jpeg', 0.85))
  } catch {
    return file // not a picture that the browser can draw
  }
}
let last: Promise<unknown> = Promise.resolve()
/** One after another: an open photo takes fifty megabytes and more. */
function compress(file: File) {
  const next = last.then(() => shrink(file))
  last = next
  return next
}

/** The address of the uploaded picture, unless it failed on the way or was refused by the host. */
export async function tryUpload(
  file: File,
  path: '/img/fileUploadYaSuo' | '/img/fileUploadList' = '/img/fileUploadYaSuo',
  fields: Record<string, string> = {},
): Promise<{ address?: string; refused?: boolean }> {
  const body = new FormData()
  for (const [name, value] of Object.entries(fields)) body.append(name, value)
  body.append('file', await compress(file), file.name)
  try {
    const response = await fetch(settings.uploadHost + path, {
      method: 'POST',
      headers: { satoken: token.get() },
      body,
      signal: AbortSignal.timeout(60_000),
    })
    const { data } = (await response.json()) as { data?: string[] }
    return data?.[0] ? { address: data[0] } : { refused: true }
  } catch {
    return {}
  }
}
/** As `tryUpload`, for those who needn't know why there is no address. */
export const upload = async (...given: Parameters<typeof tryUpload>) => (await tryUpload(...given)).address
