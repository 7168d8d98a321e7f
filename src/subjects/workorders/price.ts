let before: Promise<unknown> = Promise.resolve()
/**
 * What changes an order's price, or has it paid, goes out one request after the other, also when a page that was left
 * still lets go of its coupons: what the user chose last is what is charged.
 */
export function inTurn<T>(send: () => Promise<T>) {
  const reply = before.then(send, send)
  before = reply
  return reply
}
