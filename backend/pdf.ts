/** Writes plain PDF documents: headings, and rows of a word and what it says. Their font is the reader's own. */

export interface PdfSection {
  head: string
  rows: (readonly [word: string, text: string])[]
}

const top = 780
const bottom = 60
/**
 * 26 signs at size 11 take at most 286 points, so a line that starts at x 200 ends by 486, inside
 * the page's 595.
 */
const perLine = 26

/** Text in the font's two bytes a sign. */
const hex = (text: string) => Buffer.from(text, 'utf16le').swap16().toString('hex')
const put = (x: number, y: number, size: number, text: string) =>
  `BT /F ${size} Tf 1 0 0 1 ${x} ${y} Tm <${hex(text)}> Tj ET`
/**
 * With the u flag a surrogate pair counts as one sign and isn't torn apart. Sixty signs give lines
 * of 26, 26 and 8; an empty text gives one empty line, which the row's first draw needs.
 */
const cut = (text: string) => text.match(new RegExp(`.{1,${perLine}}`, 'gsu')) ?? ['']

function drawPages(title: string, sections: PdfSection[]) {
  const pages = [[put(60, top, 20, title)]]
  let y = top - 20
  // PDF counts y upwards. From y 70, a step of 20 would reach 50, below `bottom`, so a new page
  // opens and y is 780. Call it before `draw`, which writes to the last page.
  function down(by: number) {
    y -= by
    if (y >= bottom) return
    pages.push([])
    y = top
  }
  const draw = (...lines: string[]) => pages.at(-1)!.push(...lines)
  for (const { head, rows } of sections) {
    down(34)
    draw(put(60, y, 14, head), `0.8 G 60 ${y - 8} m 535 ${y - 8} l S`)
    down(12)
    for (const [word, text] of rows) {
      const lines = cut(text)
      down(20)
      draw(put(60, y, 11, word), put(200, y, 11, lines[0]!))
      for (const line of lines.slice(1)) {
        down(16)
        draw(put(200, y, 11, line))
      }
    }
  }
  return pages.map(lines => lines.join('\n'))
}

export function pdf(title: string, sections: PdfSection[]) {
  const pages = drawPages(title, sections)
  // Catalog, page tree and three font objects take numbers 1 to 5. Page k is 6 + 2k and its
  // content 7 + 2k, so another object before the pages must raise this.
  const first = 6 // what stands before the pages
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    `<</Type/Pages/Count ${pages.length}/Kids[${pages.map((_, k) => `${first + 2 * k} 0 R`).join(' ')}]>>`,
    '<</Type/Font/Subtype/Type0/BaseFont/STSong-Light/Encoding/UniGB-UCS2-H/DescendantFonts[4 0 R]>>',
    '<</Type/Font/Subtype/CIDFontType0/BaseFont/STSong-Light/CIDSystemInfo<</Registry(Adobe)/Ordering(GB1)/Supplement 2>>/FontDescriptor 5 0 R/DW 1000/W[1 95 500]>>',
    '<</Type/FontDescriptor/FontName/STSong-Light/Flags 6/FontBBox[-25 -254 1000 880]/ItalicAngle 0/Ascent 880/Descent -120/CapHeight 880/StemV 93>>',
    ...pages.flatMap((content, k) => [
      `<</Type/Page/Parent 2 0 R/MediaBox[0 0 595 842]/Resources<</Font<</F 3 0 R>>>>/Contents ${first + 2 * k + 1} 0 R>>`,
      `<</Length ${content.length}>>stream\n${content}\nendstream`,
    ]),
  ]
  let body = '%PDF-1.4\n'
  const places = objects.map((object, k) => {
    // A string length serves as a byte offset here because all text went through `hex`, which
    // leaves the body plain ASCII.
    const at = body.length
    body += `${k + 1} 0 obj${object}endobj\n`
    return `${String(at).padStart(10, '0')} 00000 n \n`
  })
  // Each entry must be exactly 20 bytes long, the space before the line break included.
  const table = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${places.join('')}`
  return Buffer.from(
    `${body}${table}trailer<</Size ${objects.length + 1}/Root 1 0 R>>\nstartxref\n${body.length}\n%%EOF`,
  )
}
