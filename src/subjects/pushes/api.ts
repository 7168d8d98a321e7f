/** Push messages are known by a code: the prompt that it speaks, and the list that a tap on its notice opens. */

/** 1, "1" and "001" are one code. */
const codeText = (code: unknown) => String(code ?? '').replace(/^0+(?=\d)/, '')
/** The code in a payload: bare, as its `data`, or in the JSON text of its `payloads`; "" when there is none. */
export function codeIn(payload: unknown): string {
  if (typeof payload !== 'object' || !payload) return codeText(payload)
  const { data, payloads } = payload as { data?: unknown; payloads?: unknown }
  if (typeof payloads !== 'string') return codeText(data)
  try {
    return codeIn(JSON.parse(payloads))
  } catch {
    return ''
  }
}

/** Files of the codes that don't simply carry the code's own name. */
const voices: Record<string, string> = {
  101: 'uqv7004',
  102: 'uqv7001',
  103: 'uqv7002',
  104: 'uqv7006',
  105: 'uqv7005',
  106: 'uqv7006',
  107: 'uqv7008',
  108: 'uqv7007',
  109: 'aqv7002',
  1: '001',
}
const ownVoice = [110, 111, 112, 113, 116, 117, 118, 119, 120, 121, 122, 123, 124]
/** The file that a code plays; undefined for a silent one. */
export const voiceOf = (code: string) => voices[code] ?? (ownVoice.includes(Number(code)) ? code : undefined)

const drives = [110, 111, 112, 113, 116, 117, 118, 119, 120]
/** The list that a code speaks of: a tab of the work orders, or the orders for a driver. */
export function listOf(code: string): { workOrders: 1 | 3 } | 'drives' | undefined {
  if (code === '102') return { workOrders: 1 }
  if (code === '104' || code === '105') return { workOrders: 3 }
  return drives.includes(Number(code)) ? 'drives' : undefined
}
/** The address of that list, or of the app. */
export function listAddress(code: string) {
  const list = listOf(code)
  if (list === 'drives') return '/pages/Access/accessindex'
  return list ? `/pages/order/allorder?type=${list.workOrders}` : '/'
}
