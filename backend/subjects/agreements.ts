/** The agreements and rules on the web host. In must-read mode a page asks for consent and tells the app the answer. */
import { settings } from '@/settings'
import { file, webPage } from '../hosts'

/**
 * The bar is hidden until the script finds `type=1` in the address and gives the body the class
 * `asks`. The script stands after the bar's markup, when the body already exists. A button posts
 * an array with one object to the parent window: type 1 agrees, type 2 declines.
 */
const consent = `<style>.consent{position:sticky;bottom:0;display:none;gap:12px;margin:0 -20px -20px;padding:12px 20px;background:#fff;box-shadow:0 -1px 8px #0001}.asks .consent{display:flex}.consent button{margin:0}</style>
<div class="consent"><button class="plain" onclick="say(2)">不同意</button><button onclick="say(1)">同意并继续</button></div>
<script>const say=type=>parent.postMessage([{type}],'*');if(location.search.includes('type=1'))document.body.className='asks'</script>`

/**
 * Registers one page when the module loads. Sections appear in the order they are written, and
 * their words go in as HTML, so markup in them takes effect. With `asks` the consent bar is
 * appended after the last section.
 */
const agreement = (path: string, title: string, sections: Record<string, string>, asks = false) =>
  file(
    'web',
    path,
    webPage(
      title,
      Object.entries(sections)
        .map(([heading, words]) => `<h2>${heading}</h2><p>${words}</p>`)
        .join('') + (asks ? consent : ''),
    ),
    'text/html; charset=utf-8',
  )

// The last argument adds the consent bar, which stays hidden when the page is opened for plain
// reading.
agreement(
  '/treaty/register/userZC.html',
  '用户协议',
  {
    '一、服务内容': `${settings.appName}为车主提供附近养车门店的查询、预约、购买和施工进度查看服务。具体的施工由您选择的门店完成。`,
    '二、账号': '您使用本人的手机号注册账号。请妥善保管密码，不要转借他人使用。账号下的操作视为您本人的操作。',
    '三、下单与付款':
      '下单前请核对服务内容、适用车型和价格。付款后，您可以在有效期内到店使用；未使用的服务可以按订单页面的说明申请退款。',
    '四、预约': '门店接受预约后，请按时到店。需要改期或取消的，请提前联系门店。',
    '五、评价与内容': '您发布的评价、文章和图片应当真实、合法，不侵犯他人的权利。违反约定的内容可能被删除。',
    '六、车辆信息': '您添加的车辆应当归您所有或者经车主同意。车牌被他人占用时，您可以提交申诉。',
    '七、争议处理': '与门店发生争议时，请先与门店沟通；也可以在订单中投诉，平台会协助处理。',
    '八、协议变更': '协议有重要变更时，会在您下次登录前提示。继续使用即表示您接受变更后的内容。',
  },
  true,
)
// Carries the consent bar as well, so it can be put to the user in the same way as the agreement
// above.
agreement(
  '/treaty/privacy/userXY_User.html',
  '隐私政策',
  {
    '一、我们收集的信息':
      '注册时的手机号；您填写的昵称、头像和车辆信息；您的订单、预约和评价；在您允许后，用于查找附近门店的位置。',
    '二、信息的用途': '用于登录、展示附近门店、完成订单和预约、通知施工进度，以及处理投诉。',
    '三、信息的共享': '您下单或预约后，门店可以看到您的称呼、联系电话和所选车辆。除此之外，未经您同意不会提供给他人。',
    '四、权限说明': '位置用于查找门店；相机和相册用于上传照片和扫码；麦克风用于语音消息。拒绝某项权限不影响其他功能。',
    '五、信息的保存': '信息保存至您注销账号为止。法律另有要求的，按要求的期限保存。',
    '六、您的权利': '您可以随时查看、修改个人信息，也可以在“账户与安全”中注销账号，注销后数据将被清空。',
    '七、未成年人': '未满十八周岁的用户请在监护人陪同下阅读并使用。',
  },
  true,
)
// Without the fourth argument the page has neither bar nor script, so `type=1` in the address
// changes nothing here.
agreement('/treaty/ZF.html', '用户服务协议', {
  '一、提现账户': '请绑定本人实名的支付宝或微信账户。账户姓名与实名信息不一致时，提现可能失败。',
  '二、提现密码': '提现密码为六位数字，仅用于确认提现。请不要告诉任何人，包括自称客服的人员。',
  '三、到账时间': '提现申请提交后，30天内到账。',
})
agreement('/treaty/complaint.html', '投诉须知', {
  '一、受理范围': '骚扰辱骂、虚假信息、欺诈以及其他违反约定的行为。',
  '二、需要的材料': '请说明事情经过，并附上聊天记录或图片，便于核实。',
  '三、处理时间': '一般在三个工作日内处理，结果会通过消息通知您。恶意投诉可能影响您的账号使用。',
})
agreement('/protocol/roll/', '使用规则', {
  '一、领取': '每张优惠券的领取数量以券面说明为准，领完即止。',
  '二、使用': '下单时选择可用的优惠券。满减券需达到券面金额；每笔订单最多使用一张门店券和一张平台券。',
  '三、有效期': '过期的优惠券不能使用，也不能兑换现金。',
  '四、退款': '订单全额退款后，未过期的优惠券会退回到您的账户。',
})
