/*
 * Checks what visitors and members can do with the people of a shop: read and like comments, write
 * to a technician, ask for friendship, and claim the coupons for new users. Requests are made to
 * fail or lose their answers in between, and the user simply tries again. A used phone stands for
 * somebody not logged in, a member's phone for somebody who is.
 */
import { expect, test } from 'vitest'
import { loseAnswer, onPage, startApp } from './app'

const { usedPhone, memberPhone } = await startApp()
const shop = '1660000000000000001'

test('comments are read by category, liked, and looked at', async () => {
  const page = await usedPhone()
  await page.goto(`/pages/shop/shopevaluate?shop_id=${shop}`)
  // Only entries that hold a time are counted. The locator is evaluated at each use, so the same
  // one serves for every category and for the longer list at the end.
  const comments = page.locator('.comment:has(time)')
  await page.getByText('全部48条').first().waitFor()

  const like = comments.nth(1).locator('.comment-like')
  // match gives a list with the first run of digits, which Number turns into that number: ["12"]
  // becomes 12. A button without digits gives null and so counts as 0.
  const count = async () => Number((await like.innerText()).match(/\d+/))
  const before = await count()
  await loseAnswer(page, '**/dotPraise')
  await like.tap()
  await page.getByText('网络不给力').first().waitFor()
  // The first tap was already counted, only its answer was lost. The repeat must end in one like
  // more than before, neither two nor a like taken back.
  await like.tap()
  await page.getByText('点赞成功').first().waitFor()
  expect(await count()).toBe(before + 1)

  // The back key closes a picture and keeps the page.
  await page.getByAltText('图片2').first().tap()
  await page.getByText('2 / 3').first().waitFor()
  await page.goBack()
  await page.getByText('2 / 3').first().waitFor({ state: 'detached' })

  await page.getByRole('button', { name: '差评1条' }).tap()
  await expect.poll(() => comments.count()).toBe(1)
  await page.getByText('商家回复：').first().waitFor()

  // The like is kept, and can be taken back.
  await page.getByRole('button', { name: '全部48条' }).tap()
  await expect.poll(count).toBe(before + 1)
  await like.tap()
  await page.getByText('取消点赞').first().waitFor()
  expect(await count()).toBe(before)

  // The end of the page brings the next ten.
  await comments.nth(9).scrollIntoViewIfNeeded()
  await expect.poll(() => comments.count()).toBe(20)
})

test('without a network the comments offer another try', async () => {
  const page = await usedPhone()
  await page.route('**/comment-merchant/**', route => route.abort())
  await page.goto(`/pages/shop/shopevaluate?shop_id=${shop}`)
  await page.getByText('加载失败，请检查网络').first().waitFor()
  // The pattern has to be the same as the one given to route, or the block stays and the retry
  // fails as well.
  await page.unroute('**/comment-merchant/**')
  await page.getByRole('button', { name: '重试' }).tap()
  await page.locator('.comment time').first().waitFor()
})

test('a technician can be written to by members', async () => {
  // The technician's id is the shop's id with 70 behind it; the address of the chat further down
  // holds it again.
  const address = `/pages/shop/technician?id=${shop}70`
  const visitor = await usedPhone()
  await visitor.goto(address)
  await visitor.getByText('昵称：陈师傅').first().waitFor()
  await visitor.getByRole('button', { name: '联系技师' }).tap()
  await onPage(visitor, 'login/index')

  const page = await memberPhone()
  await page.goto(address)
  await page.getByRole('button', { name: '查看评论 (12)' }).tap()
  await page.getByText('技师:陈师傅的用户评论(12条)').first().waitFor()
  await page.goBack()
  await page.getByRole('button', { name: '联系技师' }).tap()
  await onPage(page, 'TUI-Chat/chat')
  expect(page.url()).toContain(`conversationID=C2C${shop}70_2`)
})

test('the shop page leads to its people, and to friends', async () => {
  const page = await memberPhone('13900139000') // no friend of the shop yet
  await page.goto(`/pages/shop/shopdetail?id=${shop}`)
  await page.getByText('陈志强').tap()
  const technician = await onPage(page, 'shop/technician')
  await technician.getByText('证书照片').first().waitFor()
  expect(await technician.getByText('进入店铺').count()).toBe(0) // one comes from there
  await page.goBack()

  await page.getByText('门店文章').tap()
  const ask = async () => {
    await page.getByText('加好友').first().tap()
    await page.getByRole('button', { name: '加为好友' }).tap()
    await page.getByRole('textbox', { name: '请输入验证信息' }).fill('想约周六保养')
    await page.getByRole('button', { name: '确定' }).tap()
  }
  await ask()
  await page.getByText('发送申请成功').first().waitFor()
  // The second request fills the same kind of dialog, so the first has to be gone before its
  // fields are looked up again.
  await page.getByRole('dialog').first().waitFor({ state: 'detached' })
  await ask()
  await page.getByText('您已发送过申请，请等待对方通过').first().waitFor()
  // A refused request leaves the dialog open with the typed words still in it.
  expect(await page.getByRole('textbox', { name: '请输入验证信息' }).inputValue()).toBe('想约周六保养')
})

test('new users claim their coupons once, all together', async () => {
  const page = await memberPhone()
  await page.goto('/pages/shop/coupon')
  await page.getByText('暂未开放').tap()
  await page.getByText('更多功能后续开放，敬请期待').first().waitFor()
  // Without exact, the name would also match 全部领取, the button for the whole set.
  await page.getByRole('button', { name: '领取', exact: true }).first().tap()
  await page.getByText('知道了').tap()
  await onPage(page, 'index/main')

  await page.goto('/pages/shop/coupon')
  await page.getByRole('button', { name: '全部领取' }).tap()
  // One coupon was tapped earlier, but that claimed the whole set, so asking for all of them now
  // is refused.
  await page.getByText('您已领取过新人优惠券').first().waitFor()
})
