/** What the editor gives out. */
export interface Contents {
  html: string
  delta: { ops: { insert?: unknown }[] }
}
/** Neither a word nor a picture was written. What the keyboard still composes stands only in the HTML. */
export const isEmpty = ({ html }: Contents) => !html.replace(/<(?!img)[^>]*>|&nbsp;/g, '').trim()
/** Addresses of the pictures, in their order in the text. */
export const picturesIn = ({ delta }: Contents) =>
  delta.ops.flatMap(({ insert }) => {
    const { image } = (insert ?? {}) as { image?: string }
    return image ? [image] : []
  })
