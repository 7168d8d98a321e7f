/** False only when the phone knows that it has no network at all. */
export const isOnline = () => navigator.onLine
