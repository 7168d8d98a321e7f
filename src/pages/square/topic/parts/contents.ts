/** What the editor gives out. */
export interface Contents {
  html: string
  delta: { ops: { insert?: unknown }[] }
}
/** An editor in which nothing was written. */
export const emptyText = '<p><br></p>'
export const isEmpty = (html: string) => !html || html === emptyText
/** Addresses of the pictures, in their order in the text. */
export const picturesIn = ({ delta }: Contents) =>
  delta.ops.flatMap(({ insert }) => {
    const { image } = (insert ?? {}) as { image?: string }
    return image ? [image] : []
  })
