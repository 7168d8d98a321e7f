/*
 * Follows members through the square with its feeds, questions and articles, and through the
 * questions put to shops. Each test opens a page of its own, while all of them share one running
 * app. Where a second party is needed, it is either another member in another browser page or a
 * button pressed on the app's other side. Several steps lose the answer to a request on purpose
 * and send it again, then count the results to show that nothing was stored twice.
 */
import { expect, test } from 'vitest'
import { loseAnswer, onPage, setHidden, startApp, swipe, topPage } from './app'

const { memberPhone, press } = await startApp()

/**
 * Gives the page together with shortcuts that look their elements up at each use, so they still
 * work after the square was left and shown again. Choosing is limited to the tabs at the top,
 * because the same words may stand on buttons elsewhere.
 */
async function openSquare(phone?: string) {
  const page = await memberPhone(phone)
  await page.goto('/pages/index/square')
  const square = await onPage(page, 'index/square')
  const feed = (at: number) => square.locator('.feed').nth(at)
  const choose = (name: string) => square.locator('.square-top .tabs').getByRole('button', { name }).tap()
  return { page, square, feed, choose }
}

test('each feed keeps its place, and stops where all posts have a page of their own', async () => {
  const { page, square, feed, choose } = await openSquare()
  const topics = feed(0).locator('.post')
  await topics.nth(9).waitFor()
  // After the fifth topic comes a used car
  expect(await feed(0).locator('.post, .car-ad').nth(5).innerText()).toContain('万元')

  await topics.nth(7).scrollIntoViewIfNeeded()
  const place = () => feed(0).evaluate(box => Math.round(box.scrollTop))
  const before = await place()
  // The place must be well away from the top. Otherwise a feed that had jumped back to zero could
  // still pass the comparison further down.
  expect(before).toBeGreaterThan(1000)
  await swipe(page, [330, 400], [40, 400])
  await square.getByText('我的圈子').first().waitFor()
  // More than one tab can be marked as current up here, and the last mark is the one the swipe has
  // moved.
  await expect.poll(() => square.locator('.square-top [aria-current]').last().innerText()).toBe('车友圈')
  await square.getByRole('button', { name: '发现', exact: true }).tap()
  await square.getByText('技师推荐').first().waitFor()
  // The wait is set up before the tap, because the request may be sent at once.
  const asked = page.waitForRequest(/store\/user\/square-all.*type=3/)
  await square.getByRole('button', { name: '美容装饰' }).tap()
  await asked
  await square.getByRole('button', { name: '广场', exact: true }).tap()
  await choose('话题')
  await topics.nth(7).locator('h3').tap()
  const detail = await onPage(page, 'square/topicDetails/topicDetails')

  // What its reader doesn't want to see is gone
  const title = await detail.locator('.post h2').first().innerText()
  await detail.getByLabel('更多操作').tap()
  await page.getByText('不感兴趣').tap()
  await onPage(page, 'index/square')
  await topics.filter({ hasText: title }).waitFor({ state: 'detached' })
  // The removed post takes its height with it, so the place may shift a little: from 2400,
  // anything between 1801 and 2999 passes.
  expect(Math.abs((await place()) - before)).toBeLessThan(600)

  // Reaching the end must bring the feed to at least 20 topics, then to at least 30. The third
  // time it offers the page with all topics instead.
  for (const count of [19, 29]) {
    await feed(0).evaluate(box => box.scrollTo(0, box.scrollHeight))
    await expect.poll(() => topics.count()).toBeGreaterThan(count)
  }
  await feed(0).evaluate(box => box.scrollTo(0, box.scrollHeight))
  await page.getByRole('button', { name: '去查看' }).tap()
  await onPage(page, 'square/topicAll/topicAll')
})

test('a question is kept, published once, answered, and its reward paid to the adopted answer', async () => {
  const { page, square, choose } = await openSquare()
  // Gives the form anew each time, as the test writes, leaves and returns to it.
  const write = async () => {
    await choose('问答')
    await square.getByRole('button', { name: '去提问' }).tap()
    return onPage(page, 'square/postAnswers')
  }
  // The points at hand are read from the hint of the field. A hint without a digit from 1 to 9
  // counts as not loaded yet, so the member needs at least one point. A match turns into a number
  // through its text: a hint with 120 in it gives 120.
  const points = async (form: Awaited<ReturnType<typeof write>>) => {
    await form.getByText('问题悬赏').tap()
    const hint = form.getByLabel('悬赏积分')
    await expect.poll(() => hint.getAttribute('placeholder')).toMatch(/[1-9]/)
    return Number((await hint.getAttribute('placeholder'))!.match(/\d+/))
  }
  let form = await write()
  const before = await points(form)
  // One point more than there is, the smallest reward that must be refused.
  await form.getByLabel('悬赏积分').fill(String(before + 1))
  await form.getByPlaceholder('必填').fill('雪天要不要放胎压')
  await form.getByRole('button', { name: '发布' }).tap()
  await page.getByText('悬赏积分超出可用积分').first().waitFor()
  await form.getByLabel('悬赏积分').fill('15')
  await form.getByText('加投票').tap()
  const vote = await onPage(page, 'square/vote')
  // The signs & and # would cut an unencoded address short. The topic has to reach the published
  // question whole.
  await vote.getByPlaceholder('请输入投票主题').fill('放不放 & 放多少 #1')
  await vote.getByPlaceholder('选项左方').fill('放一点')
  await vote.getByPlaceholder('选项右方').fill('不放')
  // Two quick clicks must lead back one page only, to the form and not past it.
  await vote.getByText('完成').dblclick()
  await onPage(page, 'square/postAnswers')
  // Leaving a form that has been filled in asks whether to keep it.
  await page.goBack()
  await page.locator('.dialogs').getByRole('button', { name: '保存', exact: true }).tap()
  await onPage(page, 'index/square')

  form = await write()
  await page.getByRole('button', { name: '还原' }).tap()
  await expect.poll(() => form.getByPlaceholder('必填').inputValue()).toBe('雪天要不要放胎压')
  const text = form.getByPlaceholder('问题详细描述')
  await text.fill('零下十度')
  // Nobody presses a button to save this time. The added text must be kept as soon as the page is
  // hidden, since a phone may end the app without any further sign.
  await setHidden(page, true)
  await page.reload() // the phone has ended the app meanwhile
  await page.getByRole('button', { name: '还原' }).tap()
  await expect.poll(() => text.inputValue()).toBe('零下十度')

  // The question arrives, but its answer doesn't
  const publish = form.getByRole('button', { name: '发布' })
  await loseAnswer(page, '**/consult/consult/saveUser')
  await publish.tap()
  await page.getByText('网络不给力').first().waitFor()
  // The first try has reached the server already, and now two more clicks follow. The single card
  // and the points at the end show that they all count as one question.
  await publish.dblclick()
  await onPage(page, 'index/square')
  await choose('问答')
  const card = square.locator('.post', { hasText: '雪天要不要放胎压' })
  await card.getByText('悬赏15积分').first().waitFor()
  expect(await card.count()).toBe(1)

  // This is the first answer, so the next member finds one there before writing.
  await press('广场问答', '雪天要不要放胎压', '回答')
  await card.tap()
  const question = await onPage(page, 'square/questionsDetail')
  await question.getByText('放不放 & 放多少 #1').first().waitFor()
  await question.getByRole('button', { name: '不放' }).tap()
  // It is the only vote so far, hence the whole share.
  await question.getByText('100%').first().waitFor()

  // Another member answers, too, and gets the points
  const other = await openSquare('13900139000')
  await other.choose('问答')
  await other.square.locator('.post', { hasText: '雪天要不要放胎压' }).tap()
  const seen = await onPage(other.page, 'square/questionsDetail')
  await seen.getByText('1个回答').first().waitFor()
  // Only the one who asked may adopt an answer, so this member sees no such button.
  expect(await seen.getByRole('button', { name: '采纳' }).count()).toBe(0)
  await seen.getByPlaceholder('回答问题，即有机会得到积分').fill('不用放，低温本来就会掉')
  await seen.getByRole('button', { name: '发送' }).tap()
  await other.page.getByRole('button', { name: '知道了' }).tap()
  await seen.getByText('2个回答').first().waitFor()
  await seen.getByPlaceholder('回答问题，即有机会得到积分').fill('夏天再看一次')
  await loseAnswer(other.page, '**/consult_comment/save')
  await seen.getByRole('button', { name: '发送' }).tap()
  await other.page.getByText('网络不给力').first().waitFor()
  // The same text is sent again after its answer was lost. The count must go from two to three and
  // not to four.
  await seen.getByRole('button', { name: '发送' }).tap()
  await seen.getByText('3个回答').first().waitFor()
  await other.page.goBack()
  const row = other.square.locator('.post', { hasText: '雪天要不要放胎压' })
  // The list shows the new number of answers without being loaded again.
  await row.getByText('3', { exact: true }).first().waitFor()

  // The asker's page was opened before the other member wrote, so it is loaded again to show those
  // answers.
  await page.reload()
  const answer = question.locator('.said', { hasText: '低温本来就会掉' })
  await answer.getByRole('button', { name: '采纳' }).tap()
  await answer.getByText('已采纳').first().waitFor()
  // Once one answer is adopted, the others can't be adopted either.
  expect(await question.getByRole('button', { name: '采纳' }).count()).toBe(0)
  await page.goBack()
  await onPage(page, 'index/square')
  form = await write()
  // Starting from 100 points, this expects 87. Had the repeated publishing taken the reward again,
  // the sum would be lower by another 15 each time.
  expect(await points(form)).toBe(before - 15 + 2)
})

test('what was read for another city is read anew when it shows', async () => {
  const { page, square } = await openSquare()
  const tabs = page.locator('.tab-bar')
  await square.getByRole('button', { name: '发现', exact: true }).tap()
  await square.locator('.shop-item').first().waitFor()
  await tabs.getByText('我的').tap()
  await onPage(page, 'user/index')
  await page.evaluate(() => localStorage.setItem('app.thiscity', '"重庆"')) // as the home does once it has located the user
  // The city stands percent-encoded in the address and is decoded before it is compared.
  const asked = page.waitForRequest(url => decodeURIComponent(url.url()).includes('square-all?city=重庆'))
  await tabs.getByText('广场').tap()
  await asked
})

test('somebody followed is found by name, and no longer followed in the articles either', async () => {
  const { page, square, feed, choose } = await openSquare()
  await choose('文章')
  // The same mark is read before and after the visit to the other page, so the article that stayed
  // behind must take up the change.
  const mark = feed(2).locator('.post', { hasText: '阿岚的小车' }).locator('.follow').first()
  await expect.poll(() => mark.innerText()).toBe('已关注')
  await square.getByRole('button', { name: '更多', exact: true }).last().tap()
  await page.getByText('我关注的人').tap()
  const people = await onPage(page, 'square/ConcernedPeople')
  await people.getByPlaceholder('搜索用户').fill('阿岚')
  await people.getByRole('button', { name: '取消关注' }).tap()
  await page.getByText('取消关注成功').first().waitFor()
  await page.goBack()
  await expect.poll(() => mark.innerText()).toBe('关注')
})

test('shops nearby reply to a question, and one says whether it has helped', async () => {
  const page = await memberPhone('13900139000')
  await page.goto('/pages/index/questionsList')
  await page.getByText('去提问').tap() // nothing was asked yet
  const form = await onPage(page, 'index/postProblem')
  await form.getByPlaceholder('您可以发送').fill('冷车启动有异响')
  await loseAnswer(page, '**/tadvice/save')
  await form.getByRole('button', { name: '发布问题' }).tap()
  await page.getByText('网络不给力').first().waitFor()
  await form.getByRole('button', { name: '发布问题' }).tap()
  await page.getByRole('button', { name: '我知道了' }).tap()
  const list = await onPage(page, 'index/questionsList')
  // The count must be exactly 1 although the question was sent twice. A space between the word and
  // the number is allowed.
  await list.getByRole('button', { name: /^待回复 ?1$/ }).tap()
  await list.getByText('冷车启动有异响').first().waitFor()

  await press('向门店提问', '冷车启动有异响', '回复')
  await list.getByRole('button', { name: '已回复' }).tap()
  await list.getByText('冷车启动有异响').tap()
  const question = await onPage(page, 'index/problemInfo')
  await question.getByRole('button', { name: '有用' }).tap()
  // An opinion is final: after one button was used, the other is disabled.
  await expect.poll(() => question.getByRole('button', { name: '没用' }).isDisabled()).toBe(true)
  await question.getByRole('button', { name: '咨询' }).tap()
  await (await onPage(page, 'TUI-Chat/chat')).getByText('您问的“冷车启动有异响”').first().waitFor()
  await page.goBack()

  // While questions to shops are paused, asking again leads to the square instead. The pause is
  // lifted at the end because the app is shared.
  await press('向门店提问', 'gate', '暂停')
  await question.getByText('重新提问').tap()
  await page.getByRole('button', { name: '立即前往' }).tap()
  await onPage(page, 'index/square')
  await topPage(page).getByText('常见问答').first().waitFor()
  await press('向门店提问', 'gate', '恢复')
})
