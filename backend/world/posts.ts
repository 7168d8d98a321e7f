/** What shops have written. Made up when somebody first asks for it, always the same. */
import type { Article, ForwardedArticle } from '@/subjects/posts/api'
import { split } from '@/wire/split'
import { drawn } from '../pictures'
import { day, shopOf, shops } from './shops'

type Text = Pick<Article, 'articleTitle' | 'articleContent' | 'articleType'> & { pictures: string[] }
const html = (...paragraphs: string[]) => paragraphs.map(text => `<p>${text}</p>`).join('')
const texts: Text[] = [
  {
    articleTitle: '雨季来了，这四个地方先看一遍',
    articleType: '用车知识',
    articleContent: html('雨刮、轮胎花纹、灯光和天窗排水孔，十分钟就能自己检查完。'),
    pictures: ['雨刮', '轮胎', '电瓶', '空调'],
  },
  {
    articleTitle: '机油到底多久换一次？',
    articleType: '保养',
    articleContent: html(
      '先看手册，再看<strong>用车方式</strong>：',
      '每天短途、常堵车，按半年或 5000 公里；经常跑高速，可以放宽到一年或 10000 公里。',
      '看颜色判断并不可靠，新机油跑几百公里也会变深。拿不准的，到店我们免费帮您测一次。',
    ),
    pictures: [],
  },
  {
    articleTitle: '十年老车的内饰，也能像新的一样',
    articleType: '美容',
    articleContent: html('米色真皮座椅，清洁前后对比。'),
    pictures: ['内饰'],
  },
  {
    articleTitle: '跑川西之前，我们会为您检查什么',
    articleType: '自驾',
    articleContent: html('高原、长下坡和昼夜温差，对刹车、电瓶和防冻液都是考验。'),
    pictures: ['刹车', '电瓶', '轮胎'],
  },
  {
    articleTitle: '洗车后的水痕是怎么来的',
    articleType: '洗车',
    articleContent: html(
      '水里的矿物质干在漆面上，就成了水痕。所以我们最后一遍用纯水，再用大毛巾收水，不让它自己晾干。',
    ),
    pictures: [],
  },
  {
    articleTitle: '轮胎上的数字都是什么意思',
    articleType: '用车知识',
    articleContent: html('以 205/55 R16 91V 为例，讲清楚宽度、扁平比、轮毂尺寸、载重和速度。'),
    pictures: ['轮胎', '定位'],
  },
]
/** Now and then a shop passes on what a car owner wrote. */
const forwarded: ForwardedArticle = {
  userName: '周末去川西',
  articleTitle: '四姑娘山两日自驾，路况和停车点都在这里',
  articleType: '自驾',
  articleContent: html('周六早上六点出发，都汶高速不堵，九点半到镇上。'),
  productUrl: [drawn('map')],
}

function write(storeId: string): Article[] {
  const shop = shopOf(storeId)
  if (!shop?.visitorSize) return []
  const seed = shops.indexOf(shop)
  const count = seed ? seed % 5 : 13
  return Array.from({ length: count }, (_, k) => {
    const { pictures, ...text } = texts[(k + seed) % texts.length]!
    const passesOn = k % 6 === 2
    return {
      ...text,
      ...(passesOn && { articleTitle: '', articleContent: '店里常客写的攻略，准备出发的车友可以看看。' }),
      articleId: `${storeId}9${String(k).padStart(2, '0')}`,
      userId: storeId,
      identity: 1,
      userName: shop.store.name,
      userImage: split(shop.store.plaque)[0] ?? '',
      creationTime: day(-k * 9 - 2, '10:20:30'),
      productUrl: passesOn || !pictures.length ? null : pictures.map(name => drawn('service', name)),
      sumShare: (k * 3 + seed) % 9,
      sumPraise: (k * 13 + seed) % 60,
      sumContent: (k * 5 + seed) % 14,
      publishArticleVo: passesOn ? forwarded : null,
    }
  })
}

const written = new Map<string, Article[]>()
/** The newest first. */
export function articlesOf(storeId: string) {
  if (!written.has(storeId)) written.set(storeId, write(storeId))
  return written.get(storeId)!
}
