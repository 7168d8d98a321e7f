/**
 * Whether a tap beside something that lies over the page was meant for it: while its veil still fades in, it is the
 * second of two quick taps on what has opened it.
 */
export const isMeant = ({ currentTarget }: Event) => getComputedStyle(currentTarget as Element).opacity === '1'
