/**
 * Exact sums and products of amounts: 0.1 and 0.2 make 0.3. Nothing is rounded.
 *
 *   total = add(total, accMul(line.size, line.price))
 *   saved = add(line.oldPrice, -line.price)
 */
type Amount = number | string | null | undefined

const places = (text: string) => text.split('.')[1]?.length ?? 0
const digits = (text: string) => Number(text.replace('.', ''))

/** What isn't a number counts as 0. */
export function add(a: Amount, b: Amount): number {
  const [first, second] = [String(Number(a) || 0), String(Number(b) || 0)]
  const [p, q] = [places(first), places(second)]
  const most = Math.max(p, q)
  return (digits(first) * 10 ** (most - p) + digits(second) * 10 ** (most - q)) / 10 ** most
}

/** No result for a first operand that is 0 or empty, which pages show as no text, nor without a second one. */
export function accMul(a: Amount, b: Amount): number | undefined {
  if (!a || b === undefined || b === null) return undefined
  const [first, second] = [String(a), String(b)]
  return (digits(first) * digits(second)) / 10 ** (places(first) + places(second))
}
