import article from './article_integral.svg'
import binding from './binding_intrgral.svg'
import consumption from './consumption_integral.svg'

/** What earns points, by its code. */
const rewardPop: [text: string, points: number, picture: string][] = [
  ['已完成汽车绑定', 50, binding],
  ['产生消费', 1, consumption],
  ['发布文章/话题/问答', 10, article],
  ['评价文章/话题', 2, article],
  ['转发文章/话题', 5, article],
  ['创建车友圈', 20, article],
  ['对商家/技师评价', 10, article],
  ['产生消费', 20, article],
  ['签到成功', 10, article],
  ['对商家/技师评价', 10, article],
  ['对技师评价', 10, article],
  ['回答问题', 2, article],
  ['发布问答', 2, article],
]

/** What the reward page shows, from the fields of its address. */
export function rewardOf({ state, data }: Record<string, string>) {
  const [words, own, picture] = rewardPop[Number(state ?? 0)] ?? rewardPop[0]!
  const {
    delta = 1,
    num,
    price = 0,
    purchases = '',
  } = JSON.parse(data || '{}') as { delta?: number; num?: number | ''; price?: number; purchases?: string }
  const payment = state === '1'
  return {
    text: payment ? `支付成功，本次共消费${price}元` : words,
    points: num || own,
    picture,
    payment,
    /** The address of the list where the purchase stands. */
    purchases,
    /** Pages that a close goes back. */
    delta,
  }
}
