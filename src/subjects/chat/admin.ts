/** Calls of the messaging service's administration API. Their address carries a signature: it is never logged. */
import { settings } from '@/settings'
import { allUserSig } from './signatures'

/** Undefined when the service fails or refuses. */
export async function administer<T>(path: string, body: object): Promise<T | undefined> {
  const usersig = await allUserSig()
  if (!usersig) return undefined
  const query = new URLSearchParams({
    sdkappid: String(settings.SDKAppID),
    identifier: 'administrator',
    usersig,
    contenttype: 'json',
  })
  try {
    const response = await fetch(`${settings.imAdminHost}${path}?${query}`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify(body),
      signal: AbortSignal.timeout(60_000),
    })
    const answer = (await response.json()) as T & { ActionStatus?: string }
    return answer.ActionStatus === 'FAIL' ? undefined : answer
  } catch {
    return undefined
  }
}
