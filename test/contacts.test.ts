/*
 * Two phones are logged in as different members of the same running app, and what one does is
 * checked on the screen of the other. The first test ends a friendship, renews it by a request and
 * lets a message through again; the second takes a group from its first notice to its end. Both
 * lean on `swipe`, `row` and `say` or on `openGroup`, and use routes to lose, refuse or hold back
 * answers. The steps build on each other within a test, so their order can't be changed freely.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { loseAnswer, onPage, startApp, topPage } from './app'

const { memberPhone } = await startApp()

/**
 * Matches by any text in the row, not just the name: further down, the same helper finds a talk by
 * its last message. The locator is looked up anew at each use, so it survives a list that is drawn
 * again.
 */
const row = (page: Page, name: string) => topPage(page).locator('.swipe-row', { hasText: name })
/** Pushes a row to the left, and taps a button there. */
async function swipe(page: Page, name: string, button: string) {
  // A row that isn't visible has no box, and the test then fails here. Only the height is taken
  // from it; the x values below are fixed points on the screen.
  const box = (await row(page, name).boundingBox())!
  // The events go to the row's first button, 20 pixels below the row's upper edge. The one finger
  // stands in both lists, so a handler can read either.
  const touch = (type: string, x: number) =>
    row(page, name)
      .locator('button')
      .first()
      .dispatchEvent(type, {
        touches: [{ identifier: 0, clientX: x, clientY: box.y + 20 }],
        changedTouches: [{ identifier: 0, clientX: x, clientY: box.y + 20 }],
      })
  // The finger travels 240 pixels to the left, from 300 over 200 to 60, and is lifted where the
  // last move ended. The button is tapped only after that.
  await touch('touchstart', 300)
  await touch('touchmove', 200)
  await touch('touchmove', 60)
  await touch('touchend', 60)
  await row(page, name).getByRole('button', { name: button, exact: true }).tap()
}
/**
 * Returns once the button is tapped, not once the message has arrived. Callers wait for the
 * outcome themselves, be it a refusal or a badge.
 */
async function say(page: Page, text: string) {
  await page.getByLabel('消息', { exact: true }).fill(text)
  await page.getByRole('button', { name: '发送', exact: true }).tap()
}

test('friends part, and one asks the other again', async () => {
  const [lan, zhou] = await Promise.all([memberPhone(), memberPhone('13900139000')])
  await lan.goto('/pages/IM/IMlist')
  await lan.getByLabel('通讯录').tap()
  await swipe(lan, '周骁', '删除')
  await lan.getByRole('button', { name: '确认' }).tap()
  // The friendship has to be gone before the other phone writes, or the refusal expected below
  // might not come.
  await row(lan, '周骁').waitFor({ state: 'detached' })

  await zhou.goto('/pages/IM/IMlist')
  await zhou.locator('.talk-row', { hasText: '林岚' }).tap()
  await say(zhou, '还去吗')
  await zhou.getByText('对方不是你的好友，消息发送失败').first().waitFor()
  await zhou.goBack()

  await zhou.getByRole('button', { name: '添加', exact: true }).tap()
  await zhou.getByRole('button', { name: '添加好友' }).tap()
  await zhou.getByPlaceholder('请输入手机号搜索用户').fill('13800138000')
  await zhou.getByRole('button', { name: '搜索' }).tap()
  // The same number is looked up twice: among technicians it finds nobody, among users it finds
  // the member.
  await zhou.getByRole('button', { name: '查找技师' }).tap()
  await zhou.getByText('没有找到搜索用户').first().waitFor()
  await zhou.getByRole('button', { name: '查找用户' }).tap()
  await topPage(zhou).locator('.contact', { hasText: '林岚' }).tap()
  await zhou.getByRole('textbox', { name: '请输入验证信息' }).fill('你好！我是周骁')
  await zhou.getByRole('button', { name: '确定' }).tap()
  await zhou.getByText('发送申请成功').first().waitFor()

  await lan.goBack()
  // The name holds the number of open requests. Waiting for 3 is also waiting for the new request
  // to arrive; after the consent it has to read 2.
  await lan.getByRole('button', { name: /好友申请\s*3/ }).tap()
  const request = lan.locator('.contact', { hasText: '你好！我是周骁' })
  // The messaging service hears of it, too, though not at the first try, and though the answer got lost.
  await loseAnswer(lan, '**/tag-good-friend/update')
  // Only the first call is cut off, later ones pass. An aborted request has no response, so
  // `heard` can only be fulfilled by a further try. It is set up before the tap so that a quick
  // response isn't missed.
  await lan.route('**/sns/friend_add*', route => route.abort(), { times: 1 })
  const heard = lan.waitForResponse('**/sns/friend_add*')
  await request.getByRole('button', { name: '同意' }).tap()
  await request.waitFor({ state: 'detached' })
  await heard
  await lan.goBack()
  await lan.getByRole('button', { name: /好友申请\s*2/ }).waitFor()

  await zhou.goBack()
  await zhou.locator('.talk-row', { hasText: '林岚' }).tap()
  await say(zhou, '还去吗')
  await lan.locator('.talk-row', { hasText: '还去吗' }).locator('.badge').getByText('1').first().waitFor()
  await swipe(lan, '还去吗', '置顶')
  await lan.locator('.talk-row.pinned', { hasText: '还去吗' }).waitFor()
  await swipe(lan, '还去吗', '移除')
  await lan.getByRole('button', { name: '确认', exact: true }).tap()
  await lan.getByText('还去吗').first().waitFor({ state: 'detached' })
})

test('the owner of a group writes its notice, and members read it', async () => {
  const [lan, zhou] = await Promise.all([memberPhone(), memberPhone('13900139000')])
  const group = '高新区周末洗车拼单群'
  // Starts from a fresh load of the list, so it works for either phone, whatever page that phone
  // was on.
  async function openGroup(page: Page) {
    await page.goto('/pages/IM/IMlist')
    await page.locator('.talk-row', { hasText: group }).tap()
    await page.getByRole('button', { name: '更多', exact: true }).tap()
    await onPage(page, 'IM/groupset')
  }
  await openGroup(lan)
  await lan.getByText('群公告:').tap()
  await lan.getByRole('button', { name: '发布公告' }).tap()
  await lan.getByPlaceholder('请输入群公告').fill('周六九点，蓝鲸快洗门口见')
  // The first save reports a bad network and the button is pressed again. That the history later
  // shows the notice exactly once proves that the second press didn't publish it twice.
  await loseAnswer(lan, '**/tag-group-notice/save')
  await lan.getByRole('button', { name: '发布公告' }).tap()
  await lan.getByText('网络不给力').first().waitFor()
  await lan.getByRole('button', { name: '发布公告' }).tap()
  await lan.getByText('发布成功').first().waitFor()
  await lan.goBack()
  await topPage(lan).getByText('周六九点，蓝鲸快洗门口见').first().waitFor()
  await lan.getByText('加群方式:').tap()
  await lan.getByRole('button', { name: '需要验证' }).tap()
  await topPage(lan).getByRole('button', { name: '加群方式: 需要验证' }).waitFor()

  await openGroup(zhou)
  await topPage(zhou).getByText('周六九点，蓝鲸快洗门口见').first().waitFor()
  await zhou.getByText('群聊名称:').tap()
  await zhou.getByText('无修改权限').first().waitFor()
  await zhou.getByText('群公告:').tap()
  expect(await zhou.getByRole('button', { name: '发布公告' }).count()).toBe(0)
  await zhou.getByRole('button', { name: '历史记录' }).tap()
  const told = (await onPage(zhou, 'IM/historynotice')).getByText('周六九点，蓝鲸快洗门口见')
  // `count` doesn't wait, so the notice must be there before it is counted.
  await told.first().waitFor()
  expect(await told.count()).toBe(1)
  await zhou.goBack()

  // Who leaves doesn't see the chat again, also when the answer comes late, and can be fetched back.
  let answer = () => {}
  // Holds the request until `answer` is called. The variable gets its real function only when the
  // request comes in, which is why the test waits for `asked` and for the chat page before calling
  // it.
  await zhou.route('**/client/quitGroup', async route => {
    await new Promise<void>(done => (answer = done))
    await route.continue()
  })
  await zhou.getByRole('button', { name: '退出群聊' }).tap()
  const asked = zhou.waitForRequest('**/client/quitGroup')
  await zhou.getByRole('button', { name: '确定' }).tap()
  await asked
  // The user steps back to the chat while the request is still open. The late answer must then
  // lead from there to the list, without the group in it.
  await zhou.goBack()
  await onPage(zhou, 'TUI-Chat/chat')
  answer()
  await onPage(zhou, 'IM/IMlist')
  await zhou.locator('.talk-row', { hasText: group }).waitFor({ state: 'detached' })
  await lan.route('**/get_role_in_group*', route => route.abort(), { times: 1 }) // whoever taps a member asks again
  await lan.getByText('群成员').tap()
  const members = await onPage(lan, 'IM/groupmember')
  expect(await members.getByText('周骁').count()).toBe(0)
  await lan.getByText('邀请成员').tap()
  await lan.getByRole('button', { name: '手机号邀请' }).tap()
  await lan.getByPlaceholder('请输入手机号').fill('13900139000')
  await lan.getByRole('button', { name: '确定' }).tap()
  await members.getByText('周骁').tap()
  await lan.getByRole('button', { name: '设置管理员' }).tap()
  await members.locator('.contact', { hasText: '周骁' }).getByText('管理员').first().waitFor()
  // This phone hasn't been reloaded since it left, so the group has to come back to its list by
  // itself.
  await zhou.locator('.talk-row', { hasText: group }).waitFor()

  await lan.goBack()
  await lan.getByRole('button', { name: '退出群聊' }).tap()
  // For the owner, leaving ends the group, so the other member's row has to vanish as well.
  await lan.getByText('退出后该群将会自动解散').first().waitFor()
  await lan.getByRole('button', { name: '确定' }).tap()
  await onPage(lan, 'IM/IMlist')
  await zhou.locator('.talk-row', { hasText: `群组:${group}` }).waitFor({ state: 'detached' })
})
