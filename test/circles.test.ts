/*
 * Takes a car owners' circle through its whole life, with the owner on one phone and a member on
 * another. The owner founds it, posts news, edits it and dissolves it, while the member finds it,
 * joins, writes a topic and leaves. The member also tries what is kept for the owner and is
 * refused. Both pages stay open throughout, so each action depends on where the earlier ones left
 * that phone. A short second test sends a visitor who wants to join to the login.
 */
import { expect, test } from 'vitest'
import { loseAnswer, onPage, setHidden, startApp, topPage } from './app'

const { memberPhone, usedPhone } = await startApp()

/**
 * Kept in memory, so the file choosers need no picture on the disk.
 */
const photo = {
  name: 'road.png',
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAoAAAAKCAIAAAACUFjqAAAAEklEQVR4nGP4z8CABzGMSjNgCRYAt8pjnQuW8k0AAAAASUVORK5CYII=',
    'base64',
  ),
}

test('a circle is founded, found, joined, written in and told news; its owner changes and dissolves it, nobody else', async () => {
  const lin = await memberPhone()
  await lin.goto('/pages/index/square')
  const square = await onPage(lin, 'index/square')
  await square.getByRole('button', { name: '车友圈' }).first().tap()
  await square.getByText('我创建的圈子').first().waitFor()
  await square.getByRole('button', { name: '更多', exact: true }).first().tap()
  await lin.getByRole('button', { name: '创建车友圈' }).tap()

  const form = await onPage(lin, 'square/foundGroup/foundGroup')
  const send = form.getByRole('button', { name: '确定' })
  // Sent while still empty: the unticked notes are reported before the missing contents.
  await send.tap()
  await lin.getByText('请勾选注意事项！').first().waitFor()
  await form.getByRole('checkbox').tap()
  // The field cuts this at ten characters, which leaves 周五夜洗车&聊天#不. The & and # have a meaning of
  // their own in an address, so the name also shows whether it is encoded on its way.
  await form.getByPlaceholder('请输入车友圈名字').fill('周五夜洗车&聊天#不止十个字')
  expect(await form.getByPlaceholder('请输入车友圈名字').inputValue()).toHaveLength(10)
  for (const picture of ['上传车友圈展示图', '上传车友圈徽章']) {
    const chooser = lin.waitForEvent('filechooser')
    await form.getByRole('button', { name: picture }).tap()
    await lin.getByText('从相册选择').tap()
    await (await chooser).setFiles(photo)
    // Listens before the cropped picture is confirmed, as the answer could otherwise slip by.
    // Awaiting it in each round means both uploads are done before the form is sent.
    const arrived = lin.waitForResponse(/fileUploadYaSuo/)
    await lin.getByRole('dialog', { name: '裁剪图片' }).getByRole('button', { name: '确定' }).tap()
    await arrived
  }
  await form.getByPlaceholder('车友圈介绍').fill('下班一起洗车')
  await form.getByPlaceholder('请输入申请人名字').fill('林岚')
  // Eleven digits, but no mobile number. The form still complains about the missing type first and
  // names the phone number once everything is filled in.
  await form.getByPlaceholder('请输入申请人手机号').fill('12345678901')
  await form.getByText('选择地区').tap()
  const cities = await onPage(lin, 'square/city/city')
  await cities.getByRole('button', { name: '绵阳' }).tap()
  await cities.getByRole('button', { name: '确定' }).tap()
  await form.getByText('绵阳').first().waitFor()
  await send.tap()
  await lin.getByText('内容未填写完整').first().waitFor()
  await form.getByText('选择类型').tap()
  await form.getByRole('button', { name: '保养维修' }).tap()
  await send.tap()
  await lin.getByText('请输入正确手机号').first().waitFor()
  await form.getByPlaceholder('请输入申请人手机号').fill('13800138000')
  // A second circle from the double tap would come to light at the end, when no button with this
  // name may be left in the square.
  await send.dblclick()
  await onPage(lin, 'invite/invite')
  await lin.getByRole('button', { name: '知道了' }).tap()
  await onPage(lin, 'index/square')
  await square.getByRole('button', { name: '周五夜洗车&聊天#' }).first().tap()
  const own = await onPage(lin, 'square/lairage/lairage')
  await own.getByText('本群暂无群公告，立即点击发布吧~').first().waitFor()
  await own.getByText('绑定汽车：其他').first().waitFor()

  // Another member finds it; who wants to write belongs to it
  const zhou = await memberPhone('13900139000')
  await zhou.goto('/pages/square/CarType/CarType')
  // A piece from the middle of the name, with the & in it. Sent without encoding, the search would
  // break off after 洗车.
  await zhou.getByPlaceholder('请输入搜索车友圈名称').fill('洗车&聊')
  await zhou.getByRole('button', { name: '搜索' }).tap()
  await zhou.getByText('下班一起洗车').tap()
  const circle = await onPage(zhou, 'square/lairage/lairage')
  await circle.getByRole('button', { name: '发布话题' }).tap()
  await zhou.getByText('您还没加入此圈,是否加入此圈？').first().waitFor()
  // Confirmed twice in a row, yet the circle must count 2 members, the owner and this one, and not
  // 3.
  await zhou.getByRole('button', { name: '确定' }).dblclick()
  await circle.getByText('2/500').first().waitFor()
  await circle.getByRole('button', { name: '发布话题' }).tap()
  const topic = await onPage(zhou, 'square/topic/topic')
  await topic.getByText('已选择').first().waitFor()
  await topic.getByPlaceholder('请输入标题(必填)').fill('带上水桶')
  // The body is a Quill editor and not an input, so it gets the focus and the text comes from the
  // keyboard.
  await topic.locator('.ql-editor').focus()
  await zhou.keyboard.type('七点见')
  await topic.getByRole('button', { name: '添加话题类型' }).tap()
  await topic.getByRole('button', { name: '保养维修' }).tap()
  await topic.getByRole('button', { name: '发布' }).tap()
  await onPage(zhou, 'invite/invite')
  await zhou.getByRole('button', { name: '知道了' }).tap()
  await circle.getByText('带上水桶').first().waitFor()

  // News from the owner, read by the member, who can't write or remove any
  await own.getByText('活动公告').tap()
  const news = await onPage(lin, 'square/HistoryAnnouncement/HistoryAnnouncement')
  await news.getByText('暂无历史公告数据~').first().waitFor()
  await news.getByRole('button', { name: '新建' }).tap()
  await topPage(lin).getByRole('button', { name: '发布' }).tap()
  await lin.getByText('公告内容不能为空').first().waitFor()
  await topPage(lin).getByPlaceholder('请输入公告内容').fill('本周停一次')
  // The answer to the first save is lost, and then the button is tapped twice more. Three taps
  // must leave one notice in the list.
  await loseAnswer(lin, '**/driver-circle-notice/save')
  await topPage(lin).getByRole('button', { name: '发布' }).tap()
  await lin.getByText('网络不给力').first().waitFor()
  await topPage(lin).getByRole('button', { name: '发布' }).dblclick()
  await news.getByText('已读').first().waitFor()
  expect(await news.getByText('本周停一次').count()).toBe(1)

  await circle.getByText('活动公告').tap()
  const told = await onPage(zhou, 'square/HistoryAnnouncement/HistoryAnnouncement')
  await told.getByText('未读').first().waitFor()
  await told.getByText('本周停一次').tap()
  // The two readers are the owner, whose own notice is marked as read from the start, and this
  // member.
  await zhou.getByText('2人已阅读').first().waitFor()
  await zhou.goBack()
  await told.getByText('已读').first().waitFor()
  // The button is there for members too, and the refusal comes after the tap. Editing and
  // dissolving below are refused in the same way.
  await told.getByRole('button', { name: '新建' }).tap()
  await zhou.getByText('您不是圈主，不能创建').first().waitFor()
  await zhou.goBack()
  await circle.getByText('本周停一次').first().waitFor()

  // Neither can the member change or dissolve the circle
  await circle.getByRole('button', { name: '编辑' }).tap()
  await zhou.getByText('你不是该圈圈主，无法修改圈信息').first().waitFor()
  await circle.getByRole('button', { name: '全部车友' }).tap()
  const members = await onPage(zhou, 'square/lairageDetails/lairageDetails')
  await members.getByRole('button', { name: '解散圈' }).tap()
  await zhou.getByRole('button', { name: '确认解散' }).tap()
  await zhou.getByText('你不是该圈圈主，无法解散该圈').first().waitFor()
  await members.getByRole('button', { name: '联系' }).tap()
  await onPage(zhou, 'TUI-Chat/chat')
  // Back from the chat to the list of members, and from there to the circle, where this phone has
  // to be for leaving it later.
  await zhou.goBack()
  await zhou.goBack()

  // The owner changes it, from the list of members
  await lin.goBack()
  await own.getByRole('button', { name: '全部车友' }).tap()
  const list = await onPage(lin, 'square/lairageDetails/lairageDetails')
  await list.getByText('2位车友 绵阳').first().waitFor()
  await list.getByRole('button', { name: '编辑' }).tap()
  await form.getByPlaceholder('车友圈介绍').fill(`下班一起洗车，雨天不来${'。'.repeat(2000)}`) // too long for an address
  // The notes have to be accepted again for a change, although they were ticked when the circle
  // was founded.
  await form.getByRole('checkbox').tap()
  await form.getByRole('button', { name: '确定修改' }).tap()
  await own.getByText('圈介绍：下班一起洗车，雨天不来').first().waitFor()

  // The button that says 已加入 also serves to leave, which takes the count from 2 back to 1.
  await circle.getByRole('button', { name: '已加入' }).tap()
  await circle.getByText('1/500').first().waitFor()

  await own.getByRole('button', { name: '全部车友' }).tap()
  await list.getByText('1位车友 绵阳').waitFor()
  // After a reload nothing is left of what the page before had in memory, and the list must come
  // up the same.
  await lin.reload()
  await list.getByText('1位车友 绵阳').waitFor()
  await list.getByRole('button', { name: '解散圈' }).tap()
  await lin.getByRole('button', { name: '确认解散' }).tap()
  await onPage(lin, 'index/square')
  await square.getByRole('button', { name: '周五夜洗车&聊天#' }).first().waitFor({ state: 'detached' })
  // This phone still shows the circle that is now gone. Hiding the page and showing it again
  // stands for a return to the app, which must bring the news.
  await setHidden(zhou, true)
  await setHidden(zhou, false)
  await topPage(zhou).getByText('这个车友圈已经解散了').first().waitFor()
}, 120_000)

test('a visitor looks at circles and is led to the login before joining', async () => {
  // This phone has no login, unlike those of memberPhone. It can open the circle, and is sent to
  // sign in when it taps 加入.
  const visitor = await usedPhone()
  await visitor.goto('/pages/square/CarType/CarType')
  await visitor.getByText('成都周末自驾').tap()
  const circle = await onPage(visitor, 'square/lairage/lairage')
  await circle.getByRole('button', { name: '加入' }).tap()
  await onPage(visitor, 'login/index')
})
