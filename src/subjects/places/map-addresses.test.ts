/*
 * Reads the built addresses back through URLSearchParams, to see that name and position arrive
 * whole.
 */
import { expect, test } from 'vitest'
import { mapAddresses } from './map-addresses'

const way = { fromLat: 30.5, fromLng: 104, name: '云杉 & 美车#1', toLat: 30.6, toLng: 104.1 }

test.each(['android', 'ios'] as const)('on %s every map app gets the whole name and the place', system => {
  for (const [, address] of mapAddresses(system, way, 'gcj02')) {
    const [, search = ''] = address.split('?')
    const values = [...new URLSearchParams(search).values()]
    // Left unencoded, the "&" would end the value after 云杉, and no parameter would hold the full
    // name.
    expect(values.some(value => value.includes(way.name))).toBe(true)
    expect(address).toMatch(/30\.6.*104\.1/)
  }
})
