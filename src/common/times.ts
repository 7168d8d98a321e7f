/** Date-time texts of the back end: "T", "+" or a blank stands between the date and the time. */
export const spaced = (time: string | null | undefined) => (time ? `${time.slice(0, 10)} ${time.slice(11)}`.trim() : '')
/** Milliseconds, read as a local time; NaN for a text that is none. */
export const readTime = (time: string) => new Date(spaced(time).replace(' ', 'T')).getTime()
