/*
 * Checks how an answer of the address service becomes an address or a NoPosition, with fetch
 * replaced by a stub.
 */
import { expect, test, vi } from 'vitest'
import { addressOfPlace, NoPosition } from './position'

const answer = (address: unknown) => vi.stubGlobal('fetch', async () => Response.json(address))

test('an address has a city and may lack a district; a place at sea has none', async () => {
  answer({ province: '广东省', city: '东莞市', district: null })
  expect(await addressOfPlace(23, 113.7)).toEqual({ province: '广东省', city: '东莞市', district: '' })
  // Replaces the earlier stub; a null city is what makes the lookup throw.
  answer({ province: null, city: null })
  await expect(addressOfPlace(20, 125)).rejects.toThrow(NoPosition)
})
