/*
 * Checks what the app tells a web page and what it hears from one. The first table covers the
 * values added to a link, the second which links load at all, and the third which posted messages
 * get through. The hosts and the session they are measured against are set once, before the tables
 * run.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { postedBy, webAddress } from '@/phone/web'
import { settings } from '@/settings'
import { token } from '@/wire/session'
import { withSession } from './hosted'

beforeAll(() => {
  vi.stubGlobal('location', new URL('https://app.example/pages/active/advertview'))
  Object.assign(settings, {
    webHost: 'https://web.example',
    downloadHost: 'https://files.example/app',
    trustedHosts: 'https://partner.example',
  })
  token.set('secret')
})

const told = '?userToken=secret&id=7'
// The whole origin counts: http differs from https, and what stands before an @ is no host. Under
// the download host the path counts too: /app/a.html matches, /apple doesn't, nor does a path that
// leaves /app by "..", even with its slash written as %2F.
test.each([
  ['https://web.example/rights.html', told],
  ['https://partner.example/rights.html', told],
  ['https://web.example/rights.html?from=1', '&userToken=secret&id=7'],
  ['https://shop.example/rights.html', '?id=7'],
  ['https://shop.example/rights.html?from=https://web.example', '&id=7'],
  ['https://web.example.shop.example/', '?id=7'],
  ['https://web.example@shop.example/', '?id=7'],
  ['http://web.example/', '?id=7'],
  ['https://files.example/app/a.html', told],
  ['https://files.example/app', told],
  ['https://files.example/apple', '?id=7'],
  ['https://files.example/uploads/1.svg', '?id=7'],
  ['https://files.example/app/../uploads/1.svg', '?id=7'],
  ['https://files.example/app/..%2Fuploads/1.svg', '?id=7'],
])('%s is told %s', (link, added) => {
  expect(withSession(link, { id: 7 })).toBe(link + added)
})

test.each([
  ['https://shop.example/a', 'https://shop.example/a'],
  ['/web/a', 'https://app.example/web/a'],
  ['javascript:alert(1)', ''],
  ['data:text/html,a', ''],
  ['blob:https://app.example/1', ''],
  ['', ''],
])('%s loads %s', (link, address) => {
  expect(webAddress(link)).toBe(address)
})

/**
 * Windows are told apart by identity, so another empty object serves as another window.
 */
const shown = {} as Window
const message = { type: 1 }
// Of a posted list the first entry is heard; a message may also come bare.
test.each([
  ['a page of the platform', shown, 'https://web.example', [message, { type: 2 }], message],
  ['a page of a configured host', shown, 'https://partner.example', message, message],
  ['a page of another host', shown, 'https://shop.example', [message], undefined],
  ['a page without an origin', shown, 'null', [message], undefined],
  ['another window of the platform', {} as Window, 'https://web.example', [message], undefined],
  ['no window', null, 'https://web.example', [message], undefined],
  ['a page that posts a text', shown, 'https://web.example', 'type', undefined],
  ['a page that posts nothing', shown, 'https://web.example', [], undefined],
])('%s is heard or not', (_, source, origin, data, heard) => {
  expect(postedBy(shown, { source, origin, data })).toEqual(heard)
})
