/** The walk that a release rests on: what one page does, all others know once they have loaded anew. */
import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { RouteName } from '@/routes'
import { agree, fill, login, onPage, startApp, topPage } from './app'

const { usedPhone, desk, press } = await startApp()
const phone = '13600136999'
const shop = '云杉美车养护中心'
const shopId = '1660000000000000001'
const tomorrow = new Date(Date.now() + 86_400_000).toLocaleDateString('sv', { timeZone: 'Asia/Shanghai' })

const button = (page: Page, name: string | RegExp) => topPage(page).getByRole('button', { name, exact: true }).first()
/** In a sheet, a dialog or the payment app. */
const over = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last()
/** What stands beside the names of these buttons; those with nothing are left out. */
const counted = (buttons: Locator) =>
  buttons.evaluateAll(all =>
    Object.fromEntries(
      all.flatMap(one => {
        const count = one.querySelector('b')?.textContent ?? '*'
        return count === '*' ? [] : [[one.textContent.replace(count, '').trim(), Number(count)]]
      }),
    ),
  )

test('a new member lives with the app', { timeout: 180_000 }, async () => {
  const page = await usedPhone()
  /** The user's own tab, then the home, loaded anew. */
  async function counts(mine: Record<string, number>, home: Record<string, number> = {}) {
    await page.goto('/pages/user/index')
    const me = await onPage(page, 'user/index')
    await expect.poll(() => counted(me.locator('.counts button, .icon-grid button')), { timeout: 10_000 }).toEqual(mine)
    await page.goto('/pages/index/main')
    const main = await onPage(page, 'index/main')
    await main.getByRole('button', { name: '门店', exact: true }).tap()
    await expect.poll(() => counted(main.locator('.sections button')), { timeout: 10_000 }).toEqual(home)
    return main
  }

  const spent: number[] = []
  const earned = [50] // for the first car
  async function reward() {
    earned.push(Number(await page.locator('.reward-points b').textContent()))
  }
  /** Pays what the page on top asks for, and goes on to what was bought. */
  async function pay(next: RouteName) {
    const ask = button(page, /^确认支付/)
    await ask.tap()
    spent.push(Number((await ask.textContent())!.match(/[\d.]+/)))
    const alipay = over(page, '支付宝支付')
    await alipay.or(over(page, '支付')).waitFor()
    if (await alipay.count()) await alipay.tap()
    await over(page, '支付').tap()
    await reward()
    await over(page, '查看订单详情').tap()
    await onPage(page, next)
  }
  /** The bills know all that was paid, and the points all that was earned. */
  async function money() {
    await page.goto('/pages/user/bill')
    const bills = await onPage(page, 'user/bill')
    const sum = (numbers: number[]) => Number(numbers.reduce((all, one) => all + one, 0).toFixed(2))
    await bills.getByText(`￥${sum(spent)}`, { exact: true }).waitFor()
    await bills.getByText(`支出笔数：${spent.length}`).waitFor()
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
  await topPage(page).getByText('秒重新获取').waitFor()
  const { rows } = (await desk()).find(({ title }) => title === '短信验证码')!
  await fill(page, { 请输入验证码: rows.find(({ id }) => id === phone)!.text.slice(-6) })
  await agree(page)
  await button(page, '注册').tap()
  await login(page, phone, 'life 2025')
  await onPage(page, 'index/main')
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
  const plate = await (await onPage(page, 'user/addcar')).locator('.garage-car b').first().innerText()

  await page.goto('/pages/user/index')
  await topPage(page).getByText('新人专享').tap()
  await onPage(page, 'shop/coupon')
  await button(page, '全部领取').tap()
  await page.getByText('知道了').tap()
  const me = await onPage(page, 'user/index')
  await me.getByText('新人专享').waitFor({ state: 'detached' })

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
  await page.getByText('领取成功').waitFor()
  await button(page, '收藏').tap()
  await page.getByText('收藏成功').waitFor()
  await button(page, '预约').tap()
  const booking = await onPage(page, 'shop/beginorder')
  await booking.getByText(plate).waitFor()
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
  await counts({ 收藏夹: 1, 预约订单: 1 })

  await page.goto(`/pages/shop/shopdetail?id=${shopId}`)
  await topPage(page).getByText('去预约').tap()
  const fetching = await onPage(page, 'Access/accessdetail')
  await fetching.getByText('当前距离：0.99 KM').waitFor()
  await fetching.getByRole('radio', { name: '大众 朗逸' }).tap()
  await fetching.getByRole('checkbox').tap()
  await button(page, '确认发起').tap()
  await onPage(page, 'Access/agreeaccessdetail')
  await counts({ 收藏夹: 1, 预约订单: 1, 接车记录: 1 }, { 服务车辆: 1 })
  for (const step of ['指派司机', '司机出发', '核对接车码并车检', '开往门店', '到达门店'])
    await press('接车', plate, step)
  await press('预约', plate, '已到店')
  await page.goto('/pages/Access/accessindex')
  await button(page, /^待支付/).tap()
  await topPage(page).locator('article', { hasText: plate }).tap()
  await onPage(page, 'Access/afteraccessdetail')
  await pay('Access/afteraccessdetail')

  // The work, followed from the home
  const work = (step: string) => press('维保工单', plate, step)
  await press('车辆进店', plate, '开单车检')
  await work('车检完成')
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
  await inService.getByText('施工确认', { exact: true }).waitFor()
  await inService.getByText('去查看').tap()
  await onPage(page, 'active/maintaindetail')
  await button(page, '施工确认').tap()
  await onPage(page, 'index/main')
  await work('施工完成')

  await counts({ 收藏夹: 1, 待支付: 1 }, { 服务车辆: 1 })
  await page.goto('/pages/order/allorder?type=3')
  await button(page, '去支付').tap()
  await onPage(page, 'order/payment')
  for (const coupons of [/店铺优惠券/, /平台优惠券/]) {
    await button(page, coupons).tap()
    await page.locator('.coupon').first().tap()
    await page.locator('.bag-foot').getByRole('button').tap()
    await page.locator('.bag-foot').waitFor({ state: 'detached' })
  }
  await pay('order/allorder')
  await counts({ 收藏夹: 1, 待评价: 1, 完成订单: 1 }, { 服务车辆: 1 })
  await page.goto('/pages/order/allorder?type=4')
  await button(page, '去评价').tap()
  const review = await onPage(page, 'plus/evaluateorder')
  await review.getByRole('group', { name: '门店服务' }).getByLabel('5星').tap()
  await review.getByPlaceholder('请输入对店铺的评价').fill('接车准时，旧件都交还给我了')
  await button(page, '提交评论').tap()
  await reward()
  await over(page, '知道了').tap()
  home = await counts({ 收藏夹: 1, 完成订单: 1 }, { 服务车辆: 1 })
  await home
    .getByRole('button', { name: /^服务车辆/ })
    .first()
    .tap()
  await home.getByRole('button', { name: /^待取车辆/ }).tap()
  await home.getByRole('button', { name: '到店自取' }).tap()
  await page.getByText('车辆自取成功').waitFor()
  await counts({ 收藏夹: 1, 完成订单: 1 })
  await money()
})
