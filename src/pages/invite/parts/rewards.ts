import { rewards } from '@/subjects/points/api'
import article from './article_integral.svg'
import binding from './binding_intrgral.svg'
import consumption from './consumption_integral.svg'

/** The pictures of the first kinds; all others have the same. */
const pictures = [binding, consumption]

/** What the reward page shows, from the fields of its address. */
export function rewardOf({ state, data }: Record<string, string>) {
  const kind = rewards[Number(state ?? 0)] ? Number(state ?? 0) : 0
  const [words, own] = rewards[kind]!
  const {
    delta = 1,
    num,
    price = 0,
  } = JSON.parse(data || '{}') as { delta?: number; num?: number | ''; price?: number }
  const payment = state === '1'
  return {
    text: payment ? `支付成功，本次共消费${price}元` : words,
    points: num || own,
    picture: pictures[kind] ?? article,
    payment,
    /** Pages that a close goes back. */
    delta,
  }
}
