import { share } from '@/phone/device'
import { settings } from '@/settings'
import { jiami } from '@/wire/codecs'
import { wordsIn } from './text'

/** The web host's page opens it with the same key. */
export const setAES = (text: string) => btoa(jiami(text, settings.shareKey))

/** Servers refuse longer addresses: then a text travels without its markup and its end. */
const longest = 7500
const kinds = { itemList: 'discussContent', articeList: 'articleContent' }

interface Shared {
  title: string
  summary: string
  picture: string
  /** A topic travels as `itemList`, an article as `articeList`: the whole of it, in the address. */
  as: keyof typeof kinds
  post: object
}
function linkTo({ as, post }: Pick<Shared, 'as' | 'post'>) {
  const link = (most: number) => {
    // A post that is passed on along with this one has such a text, too
    const cut = (name: string, text: unknown) =>
      name === kinds[as] && String(text).length > most ? `${wordsIn(String(text)).slice(0, most)}…` : text
    return `${settings.webHost}/html/article/?${as}=${setAES(JSON.stringify(post, cut))}`
  }
  const whole = link(Infinity)
  return whole.length <= longest ? whole : link(500)
}
export const sharePost = ({ title, summary, picture, as, post }: Shared) =>
  share({ title, summary: wordsIn(summary), link: linkTo({ as, post }), thumbnail: picture })
