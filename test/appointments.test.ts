/*
 * Books shop visits through the appointment form and follows them into the list of bookings. Both
 * tests start from openForm, which prepares a signed-in page and hands back the helpers that tap
 * buttons and pick a time slot. The first test goes through the refusals, a failed change of car
 * and a double tap, and ends with the shop accepting. The second loses the answer to a booking and
 * expects the next attempt to find it already made.
 */
import { expect, test } from 'vitest'
import { loseAnswer, onPage, reach, startApp, topPage } from './app'

const { memberPhone, press } = await startApp()
/**
 * The Swedish locale writes year, month and day joined by dashes, which is how the day's label and
 * the booking's text are matched below. The day is taken in the local time zone, unlike with
 * toISOString.
 */
const tomorrow = new Date(Date.now() + 86_400_000).toLocaleDateString('sv')

/** The form as the shop page opens it. */
async function openForm() {
  const page = await memberPhone()
  await reach(page)
  // An init script runs before the page's own code on every load, so these values are there after
  // the reloads too. They are stored as JSON, hence the quotes inside the quotes.
  await page.addInitScript(() => {
    localStorage.setItem('app.shopstime', '"08:30"')
    localStorage.setItem('app.shopetime', '"21:00"')
    localStorage.setItem('app.shopsubscribe', '["洗车","保养","美容","维修"]')
  })
  await page.goto('/pages/shop/beginorder?store_id=1660000000000000001&name=云杉美车养护中心')
  await page.getByText('川A8K62P').first().waitFor()
  const tap = (name: string) => topPage(page).getByRole('button', { name }).tap()
  // With `dropped` the chooser is reloaded before anything is picked, so the slot has to reach the
  // form without help from what the page held in memory.
  async function chooseTime(slot: string, dropped = false) {
    await tap('预约时间')
    const chooser = await onPage(page, 'shop/package/subscribetime')
    if (dropped) await page.reload()
    await chooser.getByLabel(tomorrow).tap()
    await chooser.getByRole('radio', { name: slot }).tap()
    await tap('确定')
    await onPage(page, 'shop/beginorder')
  }
  return { page, tap, chooseTime }
}

test('an appointment is booked once, and accepted by the shop', async () => {
  const { page, tap, chooseTime } = await openForm()
  await tap('川A8K62P')
  await onPage(page, 'user/addcar')
  await page.reload() // the phone had dropped the app meanwhile
  await (await onPage(page, 'user/addcar')).getByText('川AD20618').tap()
  await page.getByText('选择车辆成功').first().waitFor()

  await tap('立即预约')
  await page.getByText('请先选择预约项目！').first().waitFor()
  await tap('美容')
  await tap('洗车')
  await tap('立即预约')
  await page.getByText('请先选择预约时间！').first().waitFor()

  await chooseTime('08:00-10:00')
  await tap('立即预约')
  await page.getByText('这个时段已约满，请换个时间').first().waitFor()
  await chooseTime('10:00-12:00')
  const sent: string[] = []
  page.on('request', request => request.url().endsWith('/insertOrd') && sent.push(request.url()))
  // Nothing is booked with the car that was to be changed
  let fail = () => {}
  // Holds the request that changes the car until fail() aborts it. Until the request arrives, fail
  // does nothing. The route serves one request, so a later change would go through.
  await page.route('**/selectUserCar/', route => void (fail = () => void route.abort()), { times: 1 })
  await tap('川AD20618')
  await (await onPage(page, 'user/addcar')).getByText('川A8K62P').tap()
  await onPage(page, 'shop/beginorder')
  await tap('立即预约')
  // The booking was tapped while the change of car was still pending. Now that the change fails,
  // nothing may be sent, and the form stays with 川AD20618, the plate checked on the card below.
  fail()
  await page.getByText('网络不给力').first().waitFor()
  await topPage(page).getByRole('button', { name: '立即预约' }).dblclick()

  const list = await onPage(page, 'order/subscribelist')
  // 美容 was tapped before 洗车, yet the card names 洗车 first: the order is that of the stored shop
  // list, not of the taps.
  const card = list.getByRole('article').filter({ hasText: '[洗车,美容]' })
  await card.getByText(`${tomorrow} 10:00:00-12:00:00`).first().waitFor()
  expect(await card.innerText()).toMatch(/^已预约.*\s+川AD20618/)
  // One request for two attempts: the tap during the failed change sent none, and the double tap
  // sent one.
  expect(sent).toHaveLength(1)

  await press('预约', '洗车,美容', '接受预约')
  await page.getByText('请准时到达').tap() // the notice lies over the tabs
  await card.getByText('预约成功').first().waitFor()
  await tap('已过期')
  await list.getByText('已到店').first().waitFor()
  await tap('已预约')
  await card.getByText('预约成功').first().waitFor()
})

test('a booking whose answer got lost is not sent again', async () => {
  const { page, tap, chooseTime } = await openForm()
  await chooseTime('18:00-20:00', true)
  await tap('维修')
  // The booking itself gets through and only its answer is lost, which is why the second tap can
  // be told that it succeeded.
  await loseAnswer(page, '**/insertOrd')
  await tap('立即预约')
  await page.getByText('网络不给力，请稍后再试').first().waitFor()
  await tap('立即预约')
  await page.getByText('刚才的预约已经成功').first().waitFor()
  const list = await onPage(page, 'order/subscribelist')
  await list.getByText(`${tomorrow} 18:00:00`).first().waitFor()
})
