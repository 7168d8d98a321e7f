import { getOrderId, type WorkOrder, type WorkRecord } from './api'
import { useAsked } from '@/kit/asked'

/** An order and its record, by its number. What the page below has handed over shows meanwhile. */
export function useOrderRecord(orderId: string, given: WorkOrder | null, quiet?: boolean) {
  const known = given?.orderId === orderId ? given : undefined
  const loaded = useAsked<{ order: WorkOrder; record?: WorkRecord }>(async get => {
    const reply = await get(getOrderId, { orderId })
    return reply && { order: { ...known, state: undefined, ...reply.order }, record: reply.detail }
  }, quiet)
  if (known) loaded.found.value = { order: known }
  void loaded.load()
  return loaded
}
