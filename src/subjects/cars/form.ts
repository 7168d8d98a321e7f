/** What the forms of an owner's car and of a company's car share. */
import { reactive } from 'vue'
import { takeModel } from './chosen-model'
import type { Licence } from './api'
import { onShow } from '@/phone/pages'

const blank = {
  car: '',
  carimage: '',
  /** The model, apart from its year. */
  caro: '',
  vehicleAge: '',
  /** Chosen on this visit. */
  brand: '',
  logo: '',
  owner: '',
  engine: '',
  vin: '',
  mileage: '',
  curmileage: '',
  username: '',
}
export type CarFields = typeof blank

/** The fields of a car, in which the model appears that was chosen on the page above. */
export function useCarFields() {
  const car = reactive({ ...blank })
  onShow(() => {
    const chosen = takeModel()
    if (chosen) Object.assign(car, { brand: chosen.paizia, caro: chosen.storage_key1, logo: chosen.storage_key2 })
  })
  return car
}
/** Takes over what a photo shows. What it doesn't show mustn't empty a car that is known already. */
export function fillIn(car: CarFields, { number, owner, engine, vin, register_date }: Licence, known: boolean) {
  if (register_date) car.vehicleAge = `${register_date.slice(0, 4)}款`
  const kept = known ? car : blank
  car.car = number || kept.car
  car.owner = owner || kept.owner
  car.engine = engine || kept.engine
  car.vin = vin || kept.vin
}
