/** The drawing as SVG text. */
export function picture(kind: string, name?: string, words?: string): string
