/** What goes between a post that is being written and the page on which its products are chosen. */
import { stored } from '@/phone/storage'
import type { ProductLink } from './api'

declare module '@/phone/events' {
  interface Events {
    /** The products that an article links to. */
    linklist: { data: ProductLink[] }
  }
}
/** Those that it links to already. */
export const slinklist = stored<ProductLink[]>('slinklist', [])
/** The product behind a picture of the text. */
export const cpro = stored<{ id: string; shopId: string } | null>('cpro', null)
