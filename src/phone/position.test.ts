import { afterEach, expect, test, vi } from 'vitest'
import { addressOfPlace, findPlaces, NoPosition } from './position'

afterEach(() => vi.unstubAllGlobals())

test.each(['<html>502</html>', '{"code":"00000","data":null}', 'null'])(
  'an answer that holds no address counts as none: %s',
  async text => {
    vi.stubGlobal('fetch', async () => new Response(text))
    await expect(addressOfPlace(30.57, 104.06)).rejects.toThrow(NoPosition)
    await expect(findPlaces('洗车', 30.57, 104.06)).rejects.toThrow(NoPosition)
  },
)
