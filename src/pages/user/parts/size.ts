const units = ['K', 'M', 'G']
/** "1023B", "1.50K", "1.00M". */
export function sizeText(bytes: number) {
  if (bytes < 1024) return `${bytes}B`
  // For 1536, log2 is about 10.6, so step is 1 and the result 1.50K; beyond G the unit stays G.
  const step = Math.min(Math.floor(Math.log2(bytes) / 10), units.length)
  return (bytes / 1024 ** step).toFixed(2) + units[step - 1]
}
