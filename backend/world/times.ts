const two = (n: number) => String(n).padStart(2, '0')
/** The date and time some minutes from now, as the back end writes it. */
export function moment(minutes = 0, between = ' ') {
  const time = new Date(Date.now() + minutes * 60_000)
  const date = [time.getFullYear(), time.getMonth() + 1, time.getDate()].map(two).join('-')
  return date + between + [time.getHours(), time.getMinutes(), time.getSeconds()].map(two).join(':')
}
