/** Cars fetched and returned by a shop's driver. */
import { stored } from '@/phone/storage'

/** "key111": the home tab opens on them when it shows next. */
export const carKey = stored('carKey', '')
