import { share } from '@/phone/device'
import { settings } from '@/settings'
import { jiami } from '@/wire/codecs'

/** The web host's page opens it with the same key. */
export const setAES = (text: string) => btoa(jiami(text, settings.shareKey))

interface Shared {
  title: string
  summary: string
  picture: string
  /** A topic travels as `itemList`, an article as `articeList`: the whole of it, in the address. */
  as: 'itemList' | 'articeList'
  post: object
}
export const sharePost = ({ title, summary, picture, as, post }: Shared) =>
  share({
    title,
    summary: summary.replace(/<.+?>/g, ''),
    link: `${settings.webHost}/html/article/?${as}=${setAES(JSON.stringify(post))}`,
    thumbnail: picture,
  })
