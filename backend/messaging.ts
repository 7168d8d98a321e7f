/** The messaging service: signatures, who is signed in where, and its administration calls. */
import { createHmac, randomBytes } from 'node:crypto'
import type { FastifyInstance } from 'fastify'
import { tell } from './push'

const secret = randomBytes(32)
/** Made for an account; nobody else can make one. */
export const signatureFor = (account: string) => createHmac('sha256', secret).update(account).digest('base64url')

const signedIn = new Map<string, string>() // account → device
/** How accounts look to others in chats. */
export const profiles = new Map<string, { nick?: string; avatar?: string }>()
const refused = { ActionStatus: 'FAIL', ErrorCode: 70009, ErrorInfo: 'UserSig verification failed' }

type Body = Record<string, any>
const administration = new Map<string, (body: Body) => object>()
/** Adds a call of the administration API, by its path under /v4/. */
export const administer = (path: string, handler: (body: Body) => object) => void administration.set(path, handler)

export function serveMessaging(app: FastifyInstance) {
  const read = (body: unknown) => JSON.parse(String(body || '{}')) as Body
  // The client proves itself with each call by the signature of its account.
  const client = (path: string, work: (body: Body) => void) =>
    app.post(`/im/client/${path}`, request => {
      const body = read(request.body)
      if (body.userSig !== signatureFor(body.userID)) return refused
      work(body)
      return { ActionStatus: 'OK' }
    })
  client('login', ({ userID, device }) => {
    const before = signedIn.get(userID)
    if (before && before !== device) tell(before, 'kickedOut')
    signedIn.set(userID, device)
  })
  client('logout', ({ userID }) => signedIn.delete(userID))
  client('profile', ({ userID, nick, avatar }) => profiles.set(userID, { ...profiles.get(userID), nick, avatar }))
  app.post<{ Params: { '*': string }; Querystring: { identifier?: string; usersig?: string } }>('/im/v4/*', request => {
    const { identifier, usersig } = request.query
    if (identifier !== 'administrator' || usersig !== signatureFor('administrator')) return refused
    const handler = administration.get(request.params['*'])
    return handler ? { ActionStatus: 'OK', ...handler(read(request.body)) } : { ...refused, ErrorInfo: 'unknown call' }
  })
  app.post('/monitor', (_request, reply) => reply.code(204).send())
}
