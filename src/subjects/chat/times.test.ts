import { expect, test } from 'vitest'
import { agoText, hasTime, timeText } from './times'

const seconds = (time: string) => new Date(time).getTime() / 1000
test.each([
  ['2025-03-05T09:02', '今天 09:02'],
  ['2025-03-04T23:59', '昨天 23:59'],
  ['2025-03-03T08:00', '星期一 08:00'],
  ['2025-02-26T08:00', '星期三 08:00'], // seven days
  ['2025-02-25T08:00', '02-25 08:00'],
  ['2025-02-05T09:00', '02-05 09:00'], // the same day of another month
  ['2024-12-31T18:30', '2024-12-31 18:30'],
])('%s reads %s', (time, text) => {
  expect(timeText(seconds(time), new Date('2025-03-05T10:00'))).toBe(text)
})
test('a weekday is told across the turn of the year, and Sunday has its name', () => {
  expect(timeText(seconds('2024-12-29T08:00'), new Date('2025-01-02T10:00'))).toBe('星期天 08:00')
})
test.each([
  ['2025-03-05T10:00:30', '刚刚'], // the service's clock may be ahead
  ['2025-03-05T09:59', '1分钟前'],
  ['2025-03-05T09:00', '1小时前'],
  ['2025-03-04T23:50', '昨天'],
  ['2025-03-03T23:50', '03-03'],
  ['2024-12-18T08:00', '2024-12-18'],
])('%s was %s', (time, text) => {
  expect(agoText(seconds(time), new Date('2025-03-05T10:00'))).toBe(text)
})

test.each([
  ['a gap of 0 looks two back', ['10:00:00', '10:05:00', '10:05:00', '10:05:30'], [0, 2]],
  ['the second message never has one', ['10:00:00', '11:00:00', '11:01:00', '11:01:59'], [0, 2]],
])('times over messages: %s', (_, times, expected) => {
  const messages = times.map(time => ({ time: seconds(`2025-03-05T${time}`) }))
  expect(messages.flatMap((_, index) => (hasTime(messages, index) ? [index] : []))).toEqual(expected)
})
