/** Work orders: what a shop does to the user's car, from the check to the payment. */

export interface WorkOrder {
  orderId: string
  /**
   * 0 car being checked, 1 check to confirm, 2 materials being added, 3 leaving stock, 4 fees being added,
   * 5 work to confirm, 6 in work, 7 to pay; absent when finished.
   */
  state?: number
  storeId: string
  storeName: string
  storePhone: string
  storeImage: string
  carLogo: string
  carPlate: string
  carModel: string
  carOwner: string
  /** Empty text or null reads as the car check. */
  project: string | null
  enterTime: string
  predictTime: string
  fulfilTime?: string
  leaveTime?: string
  payable: number
  cPayable: number
  paid: number
  workerId?: string
  workerName?: string
  workerPhone?: string
  workerImage?: string
}
