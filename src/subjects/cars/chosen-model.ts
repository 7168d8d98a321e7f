/** The brand and model that the chooser leaves for the form below it. The form takes them when it shows again. */
import { stored } from '@/phone/storage'

interface ChosenModel {
  /** Brand name. */
  paizia: string
  /** The model's text. */
  storage_key1: string
  /** The brand's mark. */
  storage_key2: string
  /** The leaf: displacement or range. */
  storage_key3: string
}
const keys = {
  paizia: stored('paizia', ''),
  storage_key1: stored('storage_key1', ''),
  storage_key2: stored('storage_key2', ''),
  storage_key3: stored('storage_key3', ''),
}
const names = Object.keys(keys) as (keyof ChosenModel)[]

export const leaveModel = (chosen: ChosenModel) => names.forEach(name => keys[name].set(chosen[name]))
/** Undefined unless something was chosen since. */
export function takeModel(): ChosenModel | undefined {
  const chosen = Object.fromEntries(names.map(name => [name, keys[name].get()])) as unknown as ChosenModel
  names.forEach(name => keys[name].remove())
  return chosen.paizia ? chosen : undefined
}
