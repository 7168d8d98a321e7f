/** The codes that the home's scanner knows, by what their text holds. */
type Code =
  | { kind: 'person' | 'quickWash' | 'campaign' | 'order'; value: string }
  /** Leads nowhere; says why. */
  | { kind: 'unknown'; value: string }

/** The first form that fits counts. */
export function readCode(text: string): Code {
  if (/ID|个人/.test(text)) return { kind: 'person', value: text }
  if (text.includes('shop/payquick')) return { kind: 'quickWash', value: text.match(/=([^=&#]*)/)?.[1] ?? '' }
  if (text.includes('activity:')) return { kind: 'campaign', value: text.split(':')[1]! }
  // "prefix:order_suffix"
  const ends = [text.indexOf(':') + 1, Math.max(text.indexOf('_'), 0)].toSorted((a, b) => a - b)
  const order = text.slice(...ends)
  if (order && !/[:/]/.test(order)) return { kind: 'order', value: order }
  return { kind: 'unknown', value: text.includes('//') ? '无法打开网络地址' : '未识别到店铺信息' }
}
