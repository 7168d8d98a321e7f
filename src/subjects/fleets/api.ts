/** Companies that keep cars on the platform. */
import { plain, post } from '@/wire/endpoint'

/** Why the last application was refused: a JSON text of `{ reason: { reason: string }[] }`. */
export const unitInfo = post('/unit/user-unit-store/info', plain<{ reason: string | null } | null>())

/** The first reason; none where the text can't be read. */
export function firstReason(text: string | null | undefined): string {
  try {
    return JSON.parse(text ?? '').reason[0].reason ?? ''
  } catch {
    return ''
  }
}
