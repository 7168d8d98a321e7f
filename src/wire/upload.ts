/** The way of pictures to the upload host. */
import { settings } from '@/settings'
import { token } from './session'

/** Shrinks a photo to what a screen can show. */
async function compress(file: File, longest = 1600): Promise<Blob> {
  if (file.size < 300_000 || file.type === 'image/gif') return file
  try {
    const image = await createImageBitmap(file)
    const scale = Math.min(1, longest / Math.max(image.width, image.height))
    const canvas = document.createElement('canvas')
    canvas.width = Math.round(image.width * scale)
    canvas.height = Math.round(image.height * scale)
    canvas.getContext('2d')!.drawImage(image, 0, 0, canvas.width, canvas.height)
    return await new Promise<Blob>(done => canvas.toBlob(blob => done(blob ?? file), 'image/jpeg', 0.85))
  } catch {
    return file // not a picture that the browser can draw
  }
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
