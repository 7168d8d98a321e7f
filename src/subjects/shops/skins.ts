/** Themes that a shop wears for a festival or a season. */
import { computed, ref } from 'vue'

interface Skin {
  colour: string
  text: string
  /** Look of the shop's card in lists. */
  card?: string
  border?: string
}
export const skins = {
  spring: { colour: '#F0F7EF', text: '#28DA80', card: '#F0F7EF', border: '#28DA80' },
  summer: { colour: '#DFF2DE', text: '#00700E', card: '#DFF2DE', border: '#00B416' },
  autumn: { colour: '#FFFAF2', text: '#FF6900', card: '#FFFAF2', border: '#FF9100' },
  winter: { colour: '#F2F8FF', text: '#0074FF', card: '#F2F8FF', border: '#00C0FF' },
  labourDay: { colour: '#FFF9F2', text: '#FF451B', card: '#FFF5EA', border: '#FFB080' },
  dragonBoat: { colour: '#FAFFF1', text: '#538200', card: '#FAFFF1', border: '#8AC12A' },
  doubleEleven: { colour: '#FFEAEA', text: '#CA0000', card: '#FFEAEA', border: '#FF8181' },
  nationalDay: { colour: '#FFF2E5', text: '#BA0002', card: '#FFF2E5', border: '#FF8E1E' },
  newYearsDay: { colour: '#FFEFEB', text: '#FF0605', card: '#FFEFEB', border: '#FF8E71' },
  springFestival: { colour: '#FFDBD6', text: '#CF0100', card: '#FFDBD6', border: '#E67272' },
  routine: { colour: '#FFF', text: '#000' },
} satisfies Record<string, Skin>
type SkinName = keyof typeof skins

const festivals: Record<string, SkinName> = {
  劳动: 'labourDay',
  端午: 'dragonBoat',
  双十一: 'doubleEleven',
  国庆: 'nationalDay',
  元旦: 'newYearsDay',
  春节: 'springFestival',
}
/** The theme of a festival. */
export const calculateStyle = (festival: string): SkinName => festivals[festival] ?? 'routine'

type SkinView = 'header' | 'tab' | 'top' | 'bottom' | 'list'
/** A theme's pictures are views of one drawing. */
export const skinPicture = (name: string, view: SkinView) => `/skins/${name}.svg#${view}`

/** A shop's theme: its festival's, else its own; "" for a card without one. */
export const skinOf = ({ festival, style }: { festival?: string | null; style?: string }) =>
  festival && festival !== 'null' ? calculateStyle(festival) : (style ?? '')
/** The look of a shop's card; plain for an unknown theme. */
export const cardSkin = (name: string): Skin | undefined =>
  name !== 'routine' && name in skins ? skins[name as SkinName] : undefined

/** The theme of the shop page shown last, for all shop pages. */
export const themeName = ref<SkinName>('routine')
export function setTheme(name: string = 'routine') {
  themeName.value = name in skins ? (name as SkinName) : 'routine'
}
const lightOf = (colour: string) => {
  const [r = 0, g = 0, b = 0] = (colour.length < 7 ? colour.replace(/\w/g, '$&$&') : colour)
    .match(/\w\w/g)!
    .map(part => (parseInt(part, 16) / 255) ** 2.2)
  return 0.2126 * r + 0.7152 * g + 0.0722 * b
}
/** The text's colour, in a darker tone where it is too pale to be read on its ground. */
export function readable(text: string, ground: string): string {
  const contrast = (lightOf(ground) + 0.05) / (lightOf(text) + 0.05)
  if (contrast >= 4.5) return text
  const darker = text.replace(/\w\w/g, part =>
    Math.floor(parseInt(part, 16) * 0.9)
      .toString(16)
      .padStart(2, '0'),
  )
  return readable(darker, ground)
}

/** Style variables for the shop page's root. */
export const theme = computed(() => {
  const { colour, text } = skins[themeName.value]
  const picture = (view: SkinView) =>
    themeName.value === 'routine' ? '' : `url(${skinPicture(themeName.value, view)})`
  return {
    '--theme-color': colour,
    '--text-color': readable(text, colour),
    '--skin_btn_bg': picture('tab') || '#FD4D4F',
    '--rightTop_bg': picture('top'),
    '--leftBtm_bg': picture('bottom'),
    '--skin_bg': picture('header'),
  }
})
