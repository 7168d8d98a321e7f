/** The hosted pages that talk to the app: used cars, recommending the app, opening a shop, raffles and activities. */
import { couponScopes } from '@/subjects/coupons/api'
import { settings } from '@/settings'
import { copyButton, file, webPage } from '../hosts'
import { demo, memberOf, newId, other } from '../members'
import { sell } from '../payments'
import { drawn } from '../pictures'
import { poster } from '../world/poster'
import { shops } from '../world/shops'
import { usedCars } from '../world/used-cars'

/**
 * The charset is named because the pages' text is Chinese, which a browser left to guess could
 * garble.
 */
const type = 'text/html; charset=utf-8'
/** `tell` posts to the app; `given` holds the values behind the address's "#" or "?". */
export const script = `<script>const tell=message=>parent.postMessage([message],'*'),given=new URLSearchParams((location.hash+location.search).split('?').pop())</script>`
/**
 * The shared script goes ahead of the content so that `tell` and `given` exist for every handler
 * and later script. `more` goes last because it reaches for elements by their id and these must be
 * parsed first; an empty `more` adds no script tag.
 */
const page = (path: string, title: string, content: string, more = '') =>
  file('web', path, webPage(title, script + content + (more && `<script>${more}</script>`)), type)

/**
 * Keeps just what the page shows, since the result is written into the page's script as JSON. The
 * place is joined to the facts here, so the browser code needs no field for it.
 */
const cars = usedCars.map(({ name, facts, place, price, picture }) => ({
  name,
  facts: `${facts} · ${place}`,
  price,
  picture,
}))
// The contact is `other`, unless `other` is the one looking, who then gets `demo`; so neither is
// told to write to themselves. An address with "carDetails" shows one car, its id taken modulo the
// number of cars: with six cars, id 8 gives the third. A missing or non-numeric id ends at the
// first car.
page(
  '/usedCar/',
  '二手车',
  `<style>button+img{margin-top:24px}</style><div id="list"></div>`,
  `const cars=${JSON.stringify(cars)}
const owner=given.get('loginId')==='${other.id}'?'${demo.id}':'${other.id}',asked=given.get('id'),shown=location.hash.includes('carDetails')?[cars[asked%cars.length]||cars[0]]:cars
document.getElementById('list').innerHTML=shown.map(c=>'<img src="'+c.picture+'" alt=""><h2>'+c.name+'</h2><p>'+c.facts+'　'+c.price+'万</p><button class="plain" onclick="tell({type:\\'IM\\',message:owner})">联系车主</button>').join('')`,
)
// `save` finds the image through its id, `poster`, paints it on a 710 by 364 canvas and hands the
// app the result as a data URL, so the app needs no second download. Renaming the id would break
// the button.
page(
  '/pyramid/',
  '推广中心',
  `<p>邀请好友使用${settings.appName}，好友注册后双方都有优惠券。</p><img id="poster" src="${drawn('banner', '邀友同行', '邀请好友一起养车')}" alt="海报">
<button onclick="tell({extendType:1,extendUrl:location.origin+'${settings.downloadPage}'})">分享给好友</button><button class="plain" onclick="save()">保存海报</button>`,
  `function save(){const c=Object.assign(document.createElement('canvas'),{width:710,height:364});c.getContext('2d').drawImage(poster,0,0,710,364);tell({url:c.toDataURL()})}`,
)
// Typing in either field posts type 1 and submitting posts type 0, so the app can tell a begun
// form from a finished one. The field values are not part of these messages. `return false` keeps
// the browser from loading another page, and the form is replaced by the thanks.
page(
  '/user/store/',
  '免费开店',
  `<style>input{box-sizing:border-box;width:100%;height:46px;margin-top:12px;padding:0 12px;border:0;border-radius:8px;background:#f3f3f3;font:inherit}</style>
<p>填写门店信息，工作人员会在一个工作日内联系您。</p><form onsubmit="tell({type:0});this.outerHTML='<p>已提交，请保持电话畅通。</p>';return false"><input required placeholder="门店名称" oninput="tell({type:1})"><input required placeholder="门店地址" oninput="tell({type:1})"><button>提交申请</button></form>`,
)

/** Orders of draws that were paid for. */
const paidDraws = new Set<string>()
/**
 * The page picks each entry with the same chance, so repeating an entry raises its odds: 谢谢参与
 * fills two of six places and comes up one time in three.
 */
const prizes = ['洗车券', '谢谢参与', '5积分', '玻璃水一瓶', '谢谢参与', '10积分']
/** Only the turntable learns who plays, and so can sell another draw. */
for (const [path, title, more] of [
  ['/user/raffle/', '刮刮乐', ''],
  ['/user/raffle_turntable/', '幸运转盘', '<button class="plain" onclick="again()">1元再抽一次</button>'],
] as const)
  page(
    path,
    title,
    `<h2 id="prize">每天一次免费机会</h2><button id="start" onclick="draw()">开始抽奖</button>${more}<button class="plain" onclick="tell({extendType:1,extendUrl:location.href.split('?')[0]})">喊好友一起抽</button>`,
    `const prizes=${JSON.stringify(prizes)}
let left=1
function allow(n){left+=n;start.disabled=left<1}
function draw(){allow(-1);prize.textContent=prizes[Math.floor(Math.random()*prizes.length)]}
async function ask(file,query){const r=await fetch('/web/user/raffle/'+file+'.json?'+new URLSearchParams(query)).catch(()=>0);return r.ok?r.json():{}}
async function again(){const{payment,sequence}=await ask('order',{token:given.get('extend_token')||''});if(!payment)return prize.textContent='登录后才能再抽一次'
tell({type:'toPay',payInfo:{payType:'支付宝',payment}})
while(!(await ask('paid',{sequence})).paid)await new Promise(r=>setTimeout(r,1000))
allow(1);prize.textContent='付款成功，可以再抽一次'}`,
  )
// First half of buying a draw. The page sends the player's token, gets an order to pay, passes the
// payment to the app and then asks paid.json once a second until the order turns up in
// `paidDraws`.
file('web', '/user/raffle/order.json', query => {
  const member = memberOf(query.get('token') ?? '')
  // An empty object has no `payment`, which the page takes as the sign to ask the player to log
  // in.
  if (!member) return '{}'
  const id = newId()
  const orders = [{ id, storeName: settings.appName, amount: 1 }]
  // Keeps the same id that the order carries, because paid.json looks the order up by it. `void`
  // drops the set that `add` returns.
  const paid = () => void paidDraws.add(id)
  return sell(member, { orders, orderType: 0, subject: '幸运转盘 抽奖一次', payType: '支付宝', paid })
})
file('web', '/user/raffle/paid.json', query => {
  // The order's id is the part of the sequence before the first "_", so "17_3" asks for order
  // "17". Without a sequence the id is an empty string.
  const [order = ''] = (query.get('sequence') ?? '').split('_')
  // The id stays in the set, so asking again gives the same answer. The page grants one draw per
  // purchase because its loop ends at the first yes.
  return JSON.stringify({ paid: paidDraws.has(order) })
})

/**
 * The activity page and PublishShop.html share this list, so every shop with a button there can
 * also be opened. The page also gives shop k the coupon scope k + 1, so a longer list needs more
 * scopes.
 */
const nearby = shops.slice(0, 3).map(({ store }) => store)
/** Only one of the two pages of the app that show it opens what a shop publishes. */
const activity = (publishes: boolean) =>
  webPage(
    '附近活动',
    `${script}<style>dialog{width:70%;border:0;border-radius:16px}</style><p>到店参加，名额有限。</p>${nearby
      .map(
        ({ id, name, address }, k) =>
          `<h2>${name}</h2><p>${couponScopes[k + 1]}专场，到店再享优惠。</p><button class="plain" onclick="show('${address}')">查看地址</button>${publishes ? `<button class="soft" onclick="tell({url:'PublishShop',shopId:'${id}',type:1})">看看这家店的活动</button>` : ''}`,
      )
      .join('')}<dialog id="box"><p id="where"></p><button onclick="box.close()">知道了</button></dialog>
<script>function show(address){where.textContent=address;box.showModal();tell({url:'addresShow',type:1})}box.onclose=()=>tell({url:'addresShow',type:0})</script>`,
  )
file('web', '/html/overlord/activity.html', activity(true))
// Same page on the other host, without the button that posts `PublishShop` and a shop's id to the
// app.
file('pictures', '/html/overlord/activity.html', activity(false))
// Passed as a function because the page depends on the `shopId` of each request, while the
// activity pages are built once on loading.
file('web', '/html/overlord/PublishShop.html', query => {
  const store = nearby.find(({ id }) => id === query.get('shopId'))
  // Covers a missing `shopId` too: `get` then gives null, which equals no shop's id.
  if (!store) return webPage('门店活动', '<p>这家门店暂时没有活动。</p>')
  return webPage(
    store.name,
    `<img src="${drawn('banner', '会员日', '每周三到店洗车半价')}" alt=""><p>每周三到店洗车半价，其他项目可用门店优惠券。</p><p>${store.address}</p>`,
  )
})
// The copied link passes on the referrer from this page's own address, and leaves it empty if
// there is none. It is put together in the browser, where `location.origin` is known.
page(
  '/spread/',
  '我的推广',
  `<img src="${drawn('banner', '邀友同行', '好友首单后，双方都有积分')}" alt=""><p>把下载链接发给好友，好友注册时会自动记在您名下。</p>${copyButton('复制邀请链接', `location.origin+'${settings.downloadPage}?referrer='+(given.get('referrer')||'')`, '已复制')}`,
)
page(
  '/html/daili.html',
  '代理招聘',
  `<img src="${drawn('banner', '城市代理', '和门店一起把服务做好')}" alt=""><p>我们在各地招募代理，负责拜访门店、协助入驻和日常答疑。</p><h2>您需要</h2><ul><li>熟悉本地的养车门店</li><li>每周至少三天可以到店拜访</li></ul><h2>您将获得</h2><ul><li>入驻奖励与持续分成</li><li>系统的培训和资料</li></ul><a href="tel:${settings.servicePhone}"><button>电话咨询</button></a>`,
)
page(
  '/html/user.html',
  `了解${settings.appName}`,
  `<img src="${drawn('banner', '养车不用愁', '附近好店，价格透明')}" alt=""><p>${settings.appName}把附近的养车门店放到一张地图上：营业时间、服务价格、真实评价，到店之前就清楚。</p><h2>先看价格</h2><p>服务、套餐和商品都标明价格，付款后凭订单到店。</p><h2>看得见的施工</h2><p>检查、施工和完工都有照片，由您确认。</p>`,
)
// The path ends in .png but the picture is an SVG, so the type has to be given.
file('pictures', '/fuli/couponactive.png', poster, 'image/svg+xml')
