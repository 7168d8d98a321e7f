import { getOrderId, type WorkOrder, type WorkRecord } from './api'
import { useLoaded } from '@/kit/loaded'
import { ask, seek } from '@/wire/ask'

/** An order and its record, by its number. What the page below has handed over shows meanwhile. */
export function useOrderRecord(orderId: string, given: WorkOrder | null, { quiet = false } = {}) {
  const known = given?.orderId === orderId ? given : undefined
  const loaded = useLoaded<{ order: WorkOrder; record?: WorkRecord }>(async () => {
    const reply = await (quiet ? seek : ask)(getOrderId, { orderId })
    return reply && { order: { ...known, state: undefined, ...reply.order }, record: reply.detail }
  })
  if (known) loaded.found.value = { order: known }
  void loaded.load()
  return loaded
}
