/*
 * Checks how versions are compared and how the published text is read for each system.
 */
import { expect, test } from 'vitest'
import { editionIn, isNewer } from './version'

// Parts count as numbers: 10 - 1 = 9 makes 1.2.10 newer than 1.2.1. The HTML page gives NaN, which
// is passed over, so nothing is newer.
test.each([
  ['1.2.10', '1.2.1', true],
  ['1.2.1', '1.2.10', false],
  ['1.10.0', '1.9.9', true],
  ['2.0.0', '1.9.9', true],
  ['1.9.9', '2.0.0', false],
  ['1.2.1', '1.2.1', false],
  ['1.3', '1.2.1', true],
  ['', '1.0.0', false],
  ['<!doctype html>', '1.0.0', false],
])('%s is newer than %s: %s', (published, installed, newer) => {
  expect(isNewer(published, installed)).toBe(newer)
})

test('each system has its own form', () => {
  expect(editionIn('1.3.0&1&更快&更稳\n', false)).toEqual({ newnum: '1.3.0', forced: true, newinfo: '更快&更稳' })
  expect(editionIn('1.3.0', false)).toEqual({ newnum: '1.3.0', forced: false, newinfo: '' })
  expect(editionIn('1.3.0&true', true)?.newnum).toBe('1.3.0')
  expect(editionIn('1.3.0&false', true)).toBeUndefined()
})
