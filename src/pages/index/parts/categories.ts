import { serviceTypes } from '@/subjects/services/api'
import { push } from '@/phone/pages'

/** Services that one searches for. */
export const moresearchlist = serviceTypes
/** Shops for a service; the type is the place of the category chosen last. */
export const searchService = (message: string, type: number) => push('/pages/shop/selectshoplist', { message, type })
