/** What one reads of a rich text, whatever its markup. */
export const wordsIn = (html: string | null | undefined) => bodyOf(html).textContent
/** The same with the addresses of its pictures: tells one text from another. */
export const gistOf = (html: string | null | undefined) =>
  [wordsIn(html), ...[...bodyOf(html).querySelectorAll('img')].map(picture => picture.getAttribute('src'))].join('\n')

const bodyOf = (html: string | null | undefined) => new DOMParser().parseFromString(html ?? '', 'text/html').body
