/*
 * Drives the app on members' phones and checks that a change made on one page is seen on the
 * others. The first test edits the profile, then has a second phone find the user by the saved
 * code. The next three follow a counter, a deletion and a complaint while an answer is late or
 * gets lost. One app, started here, serves them all. Locators look anew at each use, so a test can
 * keep one across several dialogs and visits.
 */
import { expect, test } from 'vitest'
import { loseAnswer, onPage, startApp, topPage } from './app'

const { memberPhone, press } = await startApp()
/** A drawing that a photo album might hold. */
const photo = {
  name: 'photo.svg',
  mimeType: 'image/svg+xml',
  buffer: Buffer.from(
    '<svg xmlns="http://www.w3.org/2000/svg" width="800" height="600"><rect width="800" height="600" fill="teal"/></svg>',
  ),
}

test('a new name and picture show wherever others meet the user', async () => {
  const page = await memberPhone()
  await page.goto('/pages/user/index')
  await page.getByText('林岚').tap()
  const profile = await onPage(page, 'user/userinfo')
  await profile.getByRole('button', { name: '昵称' }).tap()
  const name = page.getByRole('dialog').getByLabel('昵称')
  const confirm = page.getByRole('dialog').getByRole('button', { name: '确定' })
  // Nine characters, one more than the message allows, so the dialog stays open. The six of the
  // next name pass.
  await name.fill('去川西看雪山的林岚')
  await confirm.tap()
  await page.getByText('昵称不能为空或昵称字数大于8').first().waitFor()
  await name.fill('去川西的林岚')
  await confirm.tap()
  await profile.getByText('去川西的林岚').first().waitFor()
  await profile.getByRole('button', { name: '签名' }).tap()
  // Twenty characters of address and forty times the letter a make one word of sixty, with no
  // space to wrap at. The code card is measured further down with this signature in place.
  await page
    .getByRole('dialog')
    .getByLabel('签名')
    .fill(`https://example.com/${'a'.repeat(40)}`)
  await confirm.tap()
  await profile.getByText('https://example.com').first().waitFor()

  await profile.getByRole('button', { name: '头像' }).tap()
  const before = await (await onPage(page, 'user/myheadpic')).getByAltText('我的头像').getAttribute('src')
  await page.getByLabel('更换头像').tap()
  // Waiting starts together with the tap: a chooser that opened before anybody listened would be
  // missed.
  const [album] = await Promise.all([page.waitForEvent('filechooser'), page.getByText('从相册选择').tap()])
  await album.setFiles(photo)
  await page.getByRole('button', { name: '确定' }).tap()
  const face = topPage(page).getByAltText('我的头像')
  // The new picture replaces the old one some time after the tap, so the address is read until it
  // differs. Without this, the next line could still pick up the old address.
  await expect.poll(() => face.getAttribute('src')).not.toBe(before)
  const picture = (await face.getAttribute('src'))!

  await page.goBack()
  await profile.getByRole('button', { name: '我的二维码' }).tap()
  const card = await onPage(page, 'user/set/erweima')
  await card.getByText('去川西的林岚').first().waitFor()
  // Runs inside the page and looks every 50 ms until the code's picture has been stored. The entry
  // is JSON and parses to one string, whose part after the comma is the base64 that the other
  // phone uploads. The loop has no limit of its own, so a missing entry shows up as a timeout.
  const code = await page.evaluate(async () => {
    const stored = () => localStorage.getItem('app.fenxiang')
    while (!stored()) await new Promise(done => setTimeout(done, 50))
    return JSON.parse(stored()!) as string
  })
  const drawn = (await card.getByLabel('二维码').boundingBox())!
  expect(drawn.x + drawn.width).toBeLessThan(page.viewportSize()!.width) // a long link above it breaks

  // Somebody else scans the saved picture
  const other = await memberPhone('13900139000')
  await other.goto('/pages/IM/addfriends')
  await other.getByLabel('扫一扫').tap()
  await other.getByRole('button', { name: '确定' }).tap()
  const [gallery] = await Promise.all([other.waitForEvent('filechooser'), other.getByText('相册').tap()])
  await gallery.setFiles({
    name: 'code.png',
    mimeType: 'image/png',
    buffer: Buffer.from(code.split(',')[1]!, 'base64'),
  })
  const found = topPage(other).locator('.contacts')
  await found.getByText('去川西的林岚').first().waitFor()
  // It must be the very address read on the first phone; a picture that only its owner gets to see
  // would not do.
  expect(await found.locator('img').first().getAttribute('src')).toBe(picture)

  // Back from the code to the profile, then to the page the test began on. The test does not load
  // that one again, yet it has to show the new name.
  await page.goBack()
  await page.goBack()
  await (await onPage(page, 'user/index')).getByText('去川西的林岚').first().waitFor()
})

test('the counters follow what was still being saved on the way back', async () => {
  const page = await memberPhone()
  await page.goto('/pages/user/index')
  // The pattern takes any number before the label, so the same locator still finds the button
  // after its count has changed. parseInt then reads the leading digits: "3 收藏夹" gives 3.
  const kept = topPage(page).getByRole('button', { name: /^\d+ ?收藏夹/ })
  const before = Number.parseInt(await kept.innerText())
  await kept.tap()
  await (await onPage(page, 'user/collection')).locator('.kept').first().tap()
  const collected = (await onPage(page, 'shop/shopdetail')).getByRole('button', { name: '收藏', pressed: true })
  await collected.waitFor()
  // The app first looks how the shop stands, and saves the change when that has come
  const look = '**/info-distance*'
  // Holds back one matching request for 1.5 seconds, then lets it go on. It is set after the shop
  // page has shown its button, so that the single use falls to the request of the tap.
  await page.route(look, route => setTimeout(() => route.continue(), 1500), { times: 1 })
  // Listening begins before the tap and is awaited after it, so the way back starts when the
  // request has left but is still held.
  const asked = page.waitForRequest(look)
  await collected.tap()
  await asked
  await page.goBack()
  await onPage(page, 'user/collection')
  await page.goBack()
  await onPage(page, 'user/index')
  // The save may end after the return, hence the polling. The tapped button was pressed, so the
  // tap takes the shop out and one fewer remains.
  await expect.poll(async () => Number.parseInt(await kept.innerText())).toBe(before - 1)
})

test('an evaluation is gone once, whether its answer arrives or not', async () => {
  const page = await memberPhone()
  await page.goto('/pages/user/userevaluate')
  const list = await onPage(page, 'user/userevaluate')
  const remove = async () => {
    await list.getByRole('button', { name: '删除' }).first().tap()
    await page.getByRole('button', { name: '确定' }).tap()
  }
  await list.getByText('我的评价(5)').first().waitFor()
  // The first deletion takes effect although its answer is lost, and the user, told of a network
  // error, deletes again. Five must become four: a repeat that took the next evaluation along
  // would leave three.
  await loseAnswer(page, '**/comment-merchant/delete?*')
  await remove()
  await page.getByText('网络不给力').first().waitFor()
  await remove()
  await page.getByText('删除成功').first().waitFor()
  await list.getByText('我的评价(4)').first().waitFor()
})

test('a complaint is followed to its answer, which is rated once', async () => {
  const page = await memberPhone()
  await page.goto('/pages/plus/complaintshop?shop_id=1660000000000000002')
  await page.getByRole('button', { name: '投诉类型' }).tap()
  await page.getByText('施工质量').tap()
  await page.getByText('返工多次').tap()
  await page.getByPlaceholder('投诉内容显示').fill('雨刮装反了')
  await loseAnswer(page, '**/complaint/insert')
  await page.getByRole('button', { name: '提交申请' }).tap()
  await page.getByText('网络不给力').first().waitFor()
  await page.getByRole('button', { name: '提交申请' }).tap()
  await page.getByText('投诉成功').first().waitFor()

  await page.goto('/pages/user/index')
  await page.getByText('投诉记录').tap()
  const row = (await onPage(page, 'shop/complaint/complaintindex')).locator('article', { hasText: '雨刮装反了' })
  await row.getByText('待处理').first().waitFor()
  // Moves the complaint on from the shop's side. The arguments give the kind of entry, a text to
  // find it by, and the step to take.
  await press('投诉与申报', '雨刮装反了', '处理完成')
  // A tap accepts a single match only, so a complaint stored twice by the repeated sending would
  // stop the test here.
  await row.tap()
  const answer = await onPage(page, 'shop/complaint/complaintfeedback')
  await answer.getByText('免费为您返工一次').first().waitFor()
  await answer.getByRole('button', { name: '提交满意度' }).tap()
  await page.getByText('请选择满意度').first().waitFor()
  await answer.getByLabel('4星').tap()
  await answer.getByRole('button', { name: '提交满意度' }).tap()
  await onPage(page, 'shop/complaint/complaintindex')
  await row.tap()
  await answer.getByLabel('4分').waitFor()
  // count() does not wait, so it is asked after the given rating has appeared. On a page still
  // loading, zero buttons would prove nothing.
  expect(await answer.getByRole('button', { name: '提交满意度' }).count()).toBe(0)
})
