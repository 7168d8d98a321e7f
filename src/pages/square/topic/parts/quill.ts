/** The editing area: what can be written in a post, and how it reads as HTML. */
import Quill, { Delta } from 'quill/core'
import { AlignStyle } from 'quill/formats/align'
import { BackgroundStyle } from 'quill/formats/background'
import Bold from 'quill/formats/bold'
import { ColorStyle } from 'quill/formats/color'
import Image from 'quill/formats/image'
import { SizeStyle } from 'quill/formats/size'
import Underline from 'quill/formats/underline'

/** Keeps the class by which a picture names its product. */
class Picture extends Image {
  static formats(node: Element) {
    const { className } = node
    return { ...super.formats(node), ...(className.startsWith('product_') && { class: className }) }
  }
  format(name: string, value: string) {
    if (name !== 'class') super.format(name, value)
    else if (value) this.domNode.setAttribute('class', value)
    else this.domNode.removeAttribute('class')
  }
}
SizeStyle.whitelist = undefined // any number of points
Quill.register({
  'formats/align': AlignStyle,
  'formats/background': BackgroundStyle,
  'formats/bold': Bold,
  'formats/color': ColorStyle,
  'formats/image': Picture,
  'formats/size': SizeStyle,
  'formats/underline': Underline,
})

export interface Formats {
  bold?: boolean
  underline?: boolean
  align?: string
  size?: string
  color?: string
  background?: string
}
/** Paragraphs begin with wide blanks: pasted ones would lose them like those of the markup. */
function keepIndent(node: Node, delta: Delta) {
  const [indent] = /^\u3000*/.exec((node as Text).data)!
  const text = delta.ops[0]?.insert
  if (typeof text !== 'string' || text.startsWith(indent)) return delta
  return new Delta().insert(indent + text.trimStart())
}
/** Text from another page brings its colours and sizes along, down to the ground that it stood on. */
function withoutLook(node: Node, delta: Delta) {
  if ((node as Element).closest('.draft')) return delta
  return delta.reduce((plain, { insert, attributes = {} }) => {
    const { color: _c, background: _b, size: _s, ...kept } = attributes
    return plain.insert(insert!, kept)
  }, new Delta())
}
/** For `setContents`: a text as it was written here, with all its blanks. */
export const draftText = (area: Quill, html: string) =>
  area.clipboard.convert({ html: `<pre class="draft">${html}</pre>` })

/** `upload` takes pictures that are pasted or dropped: the text holds only addresses. */
export function editingArea(box: HTMLElement, placeholder: string, upload: (files: File[]) => void) {
  const area = new Quill(box, {
    placeholder,
    formats: ['align', 'background', 'bold', 'color', 'image', 'size', 'underline'],
    modules: {
      keyboard: { bindings: { tab: null, 'remove tab': null } }, // it leads on to the tools
      uploader: {
        mimetypes: ['image/png', 'image/jpeg', 'image/webp', 'image/gif'],
        handler: (_: unknown, files: File[]) => upload(files),
      },
      clipboard: {
        matchers: [
          ['img[src^="data:"]', () => new Delta()], // all its data instead of an address
          [Node.TEXT_NODE, keepIndent],
          [Node.ELEMENT_NODE, withoutLook],
        ],
      },
    },
  })
  Object.assign(area.root, { role: 'textbox', ariaMultiLine: 'true', ariaLabel: placeholder })
  return area
}

/** Where a picture stands in the text. */
export const placeOf = (area: Quill, picture: Element) =>
  area.getIndex(Quill.find(picture) as Parameters<Quill['getIndex']>[0])
