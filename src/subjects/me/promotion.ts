/** The platform's switch for its promotion pages: a text file that lets them show by saying no to hiding them. */
import { settings } from '@/settings'
import { fetchFile } from '@/wire/ask'

export async function isPromotionOpen() {
  const text = await fetchFile<unknown>(`${settings.webHost}/extension.txt`)
  return text !== undefined && ['', '0', 'false'].includes(String(text).trim())
}
