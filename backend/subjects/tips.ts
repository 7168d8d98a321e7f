/*
 * Turns the raw tips into records once, at load, and answers the tip requests from that one array.
 * Building a record also publishes its web page, so the address in `image` already leads somewhere
 * when a list is sent. Lists of records go through `paged`; the list of titles is sent whole,
 * without repeats.
 */
import {
  storeSearchTitleImages,
  userAllImages,
  userAllTitle,
  userAllTitleImage,
  userSearchTitleImages,
  type TipRecord,
} from '@/subjects/tips/api'
import { settings } from '@/settings'
import { file, webPage } from '../hosts'
import { drawn } from '../pictures'
import { answer, pageOf } from '../wire'
import { tips } from '../world/tips'

const records = tips.map(([tit, picture, res, ...text], index): TipRecord => {
  const page = `/tips/${index + 1}.html`
  const paragraphs = text.map(words => `<p>${words}</p>`).join('')
  file('web', page, webPage(res, `<img src="${drawn('service', picture)}" alt="">${paragraphs}`))
  // The banner shows only the question, up to the first full-width question mark; a `res` without
  // one is drawn whole.
  const [banner, sonImage] = [drawn('banner', tit, res.split('？')[0]), drawn('service', picture)]
  return { tit, res, banner, sonImage, image: settings.webHost + page }
})

const paged = (found: TipRecord[], page: string) => pageOf(found, page, 6)
answer(userAllImages, ({ fields }) => paged(records, fields.pageSize))
answer(userAllTitle, () => [...new Set(records.map(({ tit }) => tit))])
answer(userAllTitleImage, ({ fields }) =>
  paged(
    records.filter(({ tit }) => tit === fields.title),
    fields.pageSize,
  ),
)
const search = ({ fields }: { fields: { tit: string; pageSize: string } }) =>
  paged(
    records.filter(({ tit, res }) => (tit + res).includes(fields.tit)),
    fields.pageSize,
  )
answer(userSearchTitleImages, search)
answer(storeSearchTitleImages, search)
