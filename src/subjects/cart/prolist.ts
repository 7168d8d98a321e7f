import { stored } from '@/phone/storage'

/** The cart lines that the checkout buys. */
export const prolist = stored<string[]>('prolist', [])
