/** The walk that a release rests on: what one page does, all others know once they have loaded anew. */
import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { RouteName } from '@/routes'
import { shops } from '../backend/world/shops'
import { agree, fill, login, onPage, startApp, topPage } from './app'

const { usedPhone, desk, press } = await startApp()
const phone = '13600136999'
/**
 * The name ends in the last four digits of the phone number; the desk's chat is found by it later.
 */
const name = '车主6999'
const { id: shopId, name: shop } = shops[0]!.store
/**
 * A day has 86,400,000 milliseconds. The Swedish format writes year, month and day with hyphens,
 * as the calendar's labels do. The time zone matters: at 20:00 UTC it is already the next day in
 * Shanghai.
 */
const tomorrow = new Date(Date.now() + 86_400_000).toLocaleDateString('sv', { timeZone: 'Asia/Shanghai' })

/**
 * Takes the first match on the top page. `exact` applies to plain strings only; a regular
 * expression is matched as it is written.
 */
const button = (page: Page, name: string | RegExp) => topPage(page).getByRole('button', { name, exact: true }).first()
/** In a sheet, a dialog or the payment app. */
const over = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last()
/**
 * Rounds to two decimals, since 0.1 + 0.2 would otherwise give 0.30000000000000004 and never match
 * the 0.3 on the screen.
 */
const sum = (numbers: number[]) => Number(numbers.reduce((all, one) => all + one, 0).toFixed(2))
/** What stands beside the names of these buttons; those with nothing are left out. */
const counted = (buttons: Locator) =>
  buttons.evaluateAll(all =>
    Object.fromEntries(
      all.flatMap(one => {
        // The number stands in a `b` inside the button. A button reading 收藏夹1 gives the name 收藏夹
        // and the number 1; one without a `b`, or with `*` in it, is dropped.
        const count = one.querySelector('b')?.textContent ?? '*'
        return count === '*' ? [] : [[one.textContent.replace(count, '').trim(), Number(count)]]
      }),
    ),
  )

// One long walk needs far more than the usual time, so it gets three minutes. The steps share the
// account, the car and the two lists of sums, and none of them can run alone.
test('a new member lives with the app', { timeout: 180_000 }, async () => {
  const page = await usedPhone()
  /** The user's own tab, then the home, loaded anew. */
  async function counts(mine: Record<string, number>, home: Record<string, number> = {}) {
    // Both pages are loaded by address, so they can show only what the server knows. The
    // comparison is exact: a number that isn't expected fails as much as one that is missing. The
    // home is returned with its shop tab open, ready for the next taps.
    await page.goto('/pages/user/index')
    const me = await onPage(page, 'user/index')
    await expect.poll(() => counted(me.locator('.counts button, .icon-grid button'))).toEqual(mine)
    await page.goto('/pages/index/main')
    const main = await onPage(page, 'index/main')
    await main.getByRole('button', { name: '门店', exact: true }).tap()
    await expect.poll(() => counted(main.locator('.sections button'))).toEqual(home)
    return main
  }

  const spent: number[] = []
  const earned = [50] // for the first car
  // Reads the points from the pop-up, so it has to run while that is open, before the tap that
  // leads on.
  async function reward() {
    earned.push(Number(await page.locator('.reward-points b').textContent()))
  }
  /** Pays what the page on top asks for, and goes on to what was bought. */
  async function pay(next: RouteName) {
    // The sum is taken from the button's own words: 确认支付：￥27 gives 27. Whatever coupons have taken
    // off is thus already counted, and no price has to be kept here.
    const ask = button(page, /^确认支付/)
    await ask.tap()
    spent.push(Number((await ask.textContent())!.match(/[\d.]+/)))
    const alipay = over(page, '支付宝支付')
    // Some payments offer a choice of methods first, others may go straight to the last button.
    // `count` doesn't wait, so one of the two must be visible before it decides.
    await alipay.or(over(page, '支付')).waitFor()
    if (await alipay.count()) await alipay.tap()
    await over(page, '支付').tap()
    await reward()
    await over(page, '查看订单详情').tap()
    await onPage(page, next)
  }
  /** The bills know all that was paid, and the points all that was earned. */
  async function money() {
    // Compares the lists kept here with the app's own pages: the total and number of payments on
    // the bills, and the balance of points. Anything paid or earned without an entry in `spent` or
    // `earned` makes it fail.
    await page.goto('/pages/user/bill')
    const bills = await onPage(page, 'user/bill')
    await bills
      .getByText(`￥${sum(spent)}`, { exact: true })
      .first()
      .waitFor()
    await bills.getByText(`支出笔数：${spent.length}`).first().waitFor()
    await page.goto('/pages/integral/integral')
    const points = topPage(page).locator('.owned [role=img]').last()
    await expect.poll(() => points.getAttribute('aria-label')).toBe(String(sum(earned)))
  }

  await press('开屏广告', '501', '停止投放')
  await page.goto('/pages/login/index')
  await button(page, '注册').tap()
  await over(page, '跳过').tap()
  await fill(page, { 请输入手机号: phone, 请输入密码: 'life 2025', 请确认密码: 'life 2025' })
  await button(page, '获取验证码').tap()
  // The running countdown shows that the code was sent, so the desk is asked for it only now. The
  // code is the last six characters of the message to this number.
  await topPage(page).getByText('秒重新获取').first().waitFor()
  const { rows } = (await desk()).find(({ title }) => title === '短信验证码')!
  await fill(page, { 请输入验证码: rows.find(({ id }) => id === phone)!.text.slice(-6) })
  await agree(page)
  await button(page, '注册').tap()
  await login(page, phone, 'life 2025')
  await onPage(page, 'index/main')
  await page.goto('/pages/user/index')
  // Closed without signing in, so no points come from it and `earned` stays right.
  await page.getByRole('dialog', { name: '今天签到了吗' }).getByRole('button', { name: '关闭' }).tap()
  // A new member starts with no number on either page.
  await counts({})

  await page.goto('/pages/user/addcar')
  await button(page, '添加我的爱车').tap()
  const form = await onPage(page, 'user/editcar')
  await button(page, '请上传证件图片').tap()
  const chooser = page.waitForEvent('filechooser')
  await over(page, '从相册选择').tap()
  await (await chooser).setFiles({ name: 'licence.png', mimeType: 'image/png', buffer: Buffer.from('a picture') })
  await form.getByRole('button', { name: '选择车辆品牌' }).tap()
  await onPage(page, 'user/cartype/choosetype')
  await button(page, /大众/).tap()
  await button(page, /1.5L/).tap()
  await button(page, '绑定车辆信息').tap()
  // The plate isn't typed anywhere in this test but read from the garage. From here on it finds
  // the car at the desk and in the lists.
  const plate = await (await onPage(page, 'user/addcar')).locator('.garage-car b').first().innerText()

  await page.goto('/pages/user/index')
  await topPage(page).getByText('新人专享').tap()
  await onPage(page, 'shop/coupon')
  await button(page, '全部领取').tap()
  await page.getByText('知道了').tap()
  const me = await onPage(page, 'user/index')
  // Once the newcomers' coupons are taken, the entry for them has to go.
  await me.getByText('新人专享').first().waitFor({ state: 'detached' })

  // From the list of shops to a coupon and an appointment
  let home = await counts({})
  await home.getByRole('button', { name: '搜索养车店' }).tap()
  const search = await onPage(page, 'search/mainsearch')
  await search.getByPlaceholder('请输入关键字搜索店铺').fill('云杉')
  await button(page, '搜索').tap()
  await onPage(page, 'shop/selectshoplist')
  await topPage(page).locator('.store', { hasText: shop }).first().tap()
  await onPage(page, 'shop/shopdetail')
  await button(page, '领取').tap()
  await page.getByText('领取成功').first().waitFor()
  // The favourite made here is counted as 1 in all later checks.
  await button(page, '收藏').tap()
  await page.getByText('收藏成功').first().waitFor()
  await button(page, '预约').tap()
  const booking = await onPage(page, 'shop/beginorder')
  await booking.getByText(plate).first().waitFor()
  await button(page, '洗车').tap()
  await button(page, /^预约时间/).tap()
  const times = await onPage(page, 'shop/package/subscribetime')
  await times.getByLabel(tomorrow).tap()
  await times.getByRole('radio', { name: '10:00-12:00' }).tap()
  await button(page, '确定').tap()
  await button(page, '立即预约').tap()
  await onPage(page, 'order/subscribelist')
  await counts({ 收藏夹: 1, 预约订单: 1 }, { 我的预约: 1 })
  await press('预约', plate, '接受预约')
  // The accepted appointment leaves the home, where only waiting ones are counted, but stays among
  // the user's orders until the car has arrived.
  await counts({ 收藏夹: 1, 预约订单: 1 })

  await page.goto(`/pages/shop/shopdetail?id=${shopId}`)
  await topPage(page).getByText('去预约').tap()
  const fetching = await onPage(page, 'Access/accessdetail')
  await fetching.getByText('当前距离：0.99 KM').first().waitFor()
  await fetching.getByRole('radio', { name: '大众 朗逸' }).tap()
  await fetching.getByRole('checkbox').tap()
  await button(page, '确认发起').tap()
  await onPage(page, 'Access/agreeaccessdetail')
  await counts({ 收藏夹: 1, 预约订单: 1, 接车记录: 1 }, { 服务车辆: 1 })
  // The stages have to be pressed in this order. Arrival is noted on the appointment separately,
  // which takes it out of the user's counts.
  for (const step of ['指派司机', '司机出发', '核对接车码并车检', '开往门店', '到达门店'])
    await press('接车', plate, step)
  await press('预约', plate, '已到店')
  await page.goto('/pages/Access/accessindex')
  await button(page, /^待支付/).tap()
  await topPage(page).locator('article', { hasText: plate }).tap()
  await onPage(page, 'Access/afteraccessdetail')
  // The payment leads back to the page it started from, now showing the paid order.
  await pay('Access/afteraccessdetail')

  // The work, followed from the home
  const work = (step: string) => press('维保工单', plate, step)
  await press('车辆进店', plate, '开单车检')
  await work('车检完成')
  // The fetched car is done with, and the inspection waits for the owner's consent.
  home = await counts({ 收藏夹: 1, 待确定: 1 }, { 服务车辆: 1 })
  const inService = home.locator('.in-service', { hasText: plate })
  await home
    .getByRole('button', { name: /^服务车辆/ })
    .first()
    .tap()
  await inService.getByText('去查看').tap()
  await onPage(page, 'active/maintaindetail')
  await button(page, '车检确认').tap()
  await onPage(page, 'index/main')
  for (const step of ['材料添加完成', '材料出库完成', '费用添加完成']) await work(step)
  // The label appears only after the three steps above. Waiting for it keeps the next tap from
  // opening the work order too early.
  await inService.getByText('施工确认', { exact: true }).first().waitFor()
  await inService.getByText('去查看').tap()
  await onPage(page, 'active/maintaindetail')
  await button(page, '施工确认').tap()
  await onPage(page, 'index/main')
  await work('施工完成')

  await counts({ 收藏夹: 1, 待支付: 1 }, { 服务车辆: 1 })
  await page.goto('/pages/order/allorder?type=3')
  await button(page, '去支付').tap()
  await onPage(page, 'order/payment')
  // One coupon of the shop and one of the platform are used together. The sheet must be gone
  // before the next round, as the second one is found by the same class names.
  for (const coupons of [/店铺优惠券/, /平台优惠券/]) {
    await button(page, coupons).tap()
    await page.locator('.coupon').first().tap()
    await page.locator('.bag-foot').getByRole('button').tap()
    await page.locator('.bag-foot').waitFor({ state: 'detached' })
  }
  await pay('order/allorder')
  // Both coupons are spent: of the newcomers' three two are left, and none of the shop's
  await page.goto('/pages/user/product/productindex')
  await button(page, '2张优惠券').waitFor()
  await button(page, '0元红包').tap()
  await (await onPage(page, 'plus/cardbag')).getByText('您暂时还没有可使用的红包卡券').first().waitFor()
  // Payment turns the order into one that is finished and waits for a review, but the car still
  // stands at the shop.
  await counts({ 收藏夹: 1, 待评价: 1, 完成订单: 1 }, { 服务车辆: 1 })
  await page.goto('/pages/order/allorder?type=4')
  await button(page, '去评价').tap()
  const review = await onPage(page, 'plus/evaluateorder')
  await review.getByRole('group', { name: '门店服务' }).getByLabel('5星').tap()
  await review.getByPlaceholder('请输入对店铺的评价').fill('接车准时，旧件都交还给我了')
  await button(page, '提交评论').tap()
  // The review brings points, too, and they are read before the pop-up is closed.
  await reward()
  await over(page, '知道了').tap()
  home = await counts({ 收藏夹: 1, 完成订单: 1 }, { 服务车辆: 1 })
  await home
    .getByRole('button', { name: /^服务车辆/ })
    .first()
    .tap()
  await home.getByRole('button', { name: /^待取车辆/ }).tap()
  await home.getByRole('button', { name: '到店自取' }).tap()
  await page.getByText('车辆自取成功').first().waitFor()
  // With the car picked up, the home has nothing left to count.
  await counts({ 收藏夹: 1, 完成订单: 1 })
  await money()

  // Points for money, a product and a card
  const exchanged = Math.floor(sum(earned) / 10) * 10
  // Points are exchanged in tens, and a hundred make one yuan: 128.5 points would give 120, which
  // is 1.2 yuan, and leave 8.5.
  await page.goto('/pages/integral/withdrawalCredit/withdrawalCredit')
  await button(page, '全部').tap()
  await button(page, '确定兑换').tap()
  await topPage(page)
    .getByText(`当前可提现余额${exchanged / 100}元`)
    .first()
    .waitFor()
  // Entered as a negative amount, so that the next check expects only the rest.
  earned.push(-exchanged)
  // Looked up in the backend's data by the start of its title, so the id in the address fits the
  // running app.
  const { id } = shops[0]!.products.find(({ title }) => title.startsWith('长效防冻液'))!
  await page.goto(`/pages/shop/product/createproorder?id=${id}&shopid=${shopId}`)
  await button(page, '去结算').tap()
  await onPage(page, 'shop/product/payproduct')
  await pay('order/product/takepro')
  await page.goto(`/pages/active/activehall?id=${shopId}`)
  await topPage(page).locator('article', { hasText: '养护无忧卡' }).tap()
  await onPage(page, 'active/activedetail')
  await button(page, '立即购买').tap()
  await onPage(page, 'active/payvipcard')
  await pay('user/active/useractivecard')
  await topPage(page).getByText('共购买1张VIP卡').first().waitFor()
  await counts({ 收藏夹: 1, 完成订单: 1, 产品订单: 1 })
  await money()

  // The shop answers in the chat, and writes again when nobody looks
  await page.goto(`/pages/shop/shopdetail?id=${shopId}`)
  await button(page, '咨询').tap()
  await over(page, '咨询商家').tap()
  const chat = await onPage(page, 'TUI-Chat/chat')
  await chat.getByLabel('消息', { exact: true }).fill('旧的防冻液要自己带走吗')
  await over(page, '发送').tap()
  await chat.getByText('稍后回复您').first().waitFor()
  await page.goto('/pages/IM/IMlist')
  const messages = await onPage(page, 'IM/IMlist')
  const talk = messages.locator('.talks').getByText(shop)
  await talk.waitFor()
  // The reply is sent while the list is open and not the chat, so it counts as unread. The number
  // has to reach both the tab bar and the talk without a reload.
  await press('聊天', `${shop} 与 ${name}`, '回复')
  const unread = page.locator('.tab-bar .badge')
  await expect.poll(() => unread.textContent()).toBe('1')
  await expect.poll(() => messages.locator('.talks .badge').allTextContents()).toEqual(['1'])
  await talk.tap()
  await chat.getByText('车已经洗好了').first().waitFor()
  await page.goBack()
  // Opening the chat has read the message, so no number may be left on the way back.
  await expect.poll(() => messages.locator('.talks .badge').count()).toBe(0)

  // What is written in the square is liked and answered
  await page.goto('/pages/square/publishPage')
  const posts = await onPage(page, 'square/publishPage')
  await button(page, '发布').tap()
  const topic = await onPage(page, 'square/topic/topic')
  await topic.getByPlaceholder('请输入标题(必填)').fill('第一次让店里上门接车')
  // The tap puts the cursor into the editor; the keyboard types into whatever has the focus.
  await topic.locator('.ql-editor').tap()
  await page.keyboard.type('司机到得很准时。')
  await topic.getByRole('button', { name: '添加话题类型' }).tap()
  await topic.getByRole('button', { name: '用车经验' }).tap()
  await topic.getByRole('button', { name: '发布' }).tap()
  await reward()
  await over(page, '知道了').tap()
  await posts.getByText('您总共发布1个话题').first().waitFor()
  // One like and one comment come from others. The topic then has to show exactly one answer.
  for (const step of ['点赞', '评论']) await press('广场互动', '上门接车', step)
  await posts.getByText('第一次让店里上门接车').tap()
  const own = await onPage(page, 'square/topicDetails/topicDetails')
  await own.getByText('全部评论 (1)').first().waitFor()
  await own.getByText('写得真好，学到了').first().waitFor()
  await page.goto('/pages/IM/IMlist')
  // Compares only the likes and lets other counters be, unlike the exact check in `counts`.
  await expect.poll(() => counted(messages.locator('.counters button'))).toMatchObject({ 收到的赞: 1 })
  // The last balance includes the product, the card and the points for the topic, less those
  // exchanged.
  await money()
})
