/** The messaging service: signatures, who is signed in where, and its administration calls. */
import { createHmac, randomBytes } from 'node:crypto'
import type { FastifyInstance } from 'fastify'
import { tell } from './push'

const secret = randomBytes(32)
/** Made for an account; nobody else can make one. */
export const signatureFor = (account: string) => createHmac('sha256', secret).update(account).digest('base64url')

const signedIn = new Map<string, string>() // account → device
const refused = { ActionStatus: 'FAIL', ErrorCode: 70009, ErrorInfo: 'UserSig verification failed' }

type Body = Record<string, any>
const administration = new Map<string, (body: Body) => object>()
/** Adds a call of the administration API, by its path under /v4/. */
export const administer = (path: string, handler: (body: Body) => object) => void administration.set(path, handler)

export function serveMessaging(app: FastifyInstance) {
  const read = (body: unknown) => JSON.parse(String(body || '{}')) as Body
  app.post('/im/client/login', request => {
    const { userID, userSig, device } = read(request.body)
    if (userSig !== signatureFor(userID)) return refused
    const before = signedIn.get(userID)
    if (before && before !== device) tell(before, 'kickedOut')
    signedIn.set(userID, device)
    return { ActionStatus: 'OK' }
  })
  app.post('/im/client/logout', request => {
    signedIn.delete(read(request.body).userID)
    return { ActionStatus: 'OK' }
  })
  app.post<{ Params: { '*': string }; Querystring: { identifier?: string; usersig?: string } }>('/im/v4/*', request => {
    const { identifier, usersig } = request.query
    if (identifier !== 'administrator' || usersig !== signatureFor('administrator')) return refused
    const handler = administration.get(request.params['*'])
    return handler ? { ActionStatus: 'OK', ...handler(read(request.body)) } : { ...refused, ErrorInfo: 'unknown call' }
  })
  app.post('/monitor', (_request, reply) => reply.code(204).send())
}
