/** Appointments at shops. */

export interface Appointment {
  id: string
  storeId: string
  /** 0 booked, 4 accepted, 1 arrived, 2 missed, 3 cancelled. */
  state: number
  storeName: string
  adds: string
  car: string
  /** The booked projects, comma-joined. */
  content: string
  fastTime: string
  fullTime: string
  latitude: number
  longitude: number
}
