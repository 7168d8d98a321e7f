/**
 * Every page of the app: its title, its bar and how its window behaves. The file of a page lies at the path of
 * its route under pages/, and is found there by itself.
 */
import type { Component } from 'vue'

/** The grounds of a title bar; all but the white one carry white text. */
export type BarLook = 'white' | 'orange' | 'run' | 'amber' | 'blue' | 'coral' | 'salmon' | 'red'

/**
 * All fields are optional, so an empty row `{}` is valid and still makes its page a known route.
 * The flags are typed `true` and not `boolean`: a row says no by leaving the field out, and
 * writing `false` doesn't compile. Readers therefore meet `true` or undefined and can test a flag
 * directly. The flags are independent and combine freely: 'index/main' sets `tab`, `root` and
 * `native` together, while 'ad/init' sets `root` alone.
 */
export interface PageRow {
  /**
   * May be missing even where the frame draws a bar: 'webVue/index' and 'user/webView' have a
   * `bar` but no `title`, so code that shows it has to cope with undefined. It doesn't identify a
   * page either, since 'shop/shopdetail' and 'shop/newshopdetail' carry the same text. Use the
   * route name for that.
   */
  title?: string
  /** The frame draws a title bar; the other pages draw what they need themselves. */
  bar?: BarLook
  /** Texts on the right of the bar; a tap reaches the page through onBarButton. */
  buttons?: string[]
  /** Can be pulled down to refresh. */
  pull?: true
  /**
   * Set on the same four pages that `tabBar` lists further down: 'index/main', 'index/square',
   * 'IM/IMlist' and 'user/index'. The compiler doesn't tie the two together, so a page that
   * becomes a tab, or stops being one, has to be changed in both places. All four are `root` as
   * well, but the reverse doesn't hold: 'ad/init' is a root without being a tab.
   */
  tab?: true
  /** Going back from here leaves the app. */
  root?: true
  /** Lies over the page below like a dialog. */
  popup?: true
  /** White text in the phone's status bar. */
  lightStatus?: true
  /** A swipe from the edge doesn't go back: payments and campaigns. */
  noSwipe?: true
  /** The keyboard pushes the page up instead of shrinking it. */
  keyboard?: 'slide'
  /**
   * Separate from the look of the bar: 'shop/shoplist' has a white `bar` and no `ground`, while
   * 'shop/product/shopprolist' has a white `ground` and no `bar`. Four product pages set it, among
   * them the order made from the shopping cart. White is the one value the type takes, so another
   * colour needs the type widened first, and then whatever reads the field.
   */
  ground?: 'white'
  /** Distance from the end, in points, at which the next rows are asked for. */
  bottomAt?: number
  /** For a native shell: drawn by native views; needs the older iOS web view. A browser has no use for them. */
  native?: true
  /**
   * Independent of `native`: no row sets both. The five rows that have it, 'plus/rules' and four
   * under 'webVue/', all draw a white bar, and four of them also switch off the swipe back;
   * 'webVue/lotteryWeb' is the one that leaves the swipe on. So neither flag may be derived from
   * the other.
   */
  oldWebView?: true
}

/**
 * `satisfies` checks the rows against PageRow yet keeps the keys as literal names, which RouteName
 * is built from. Annotated as `Record<string, PageRow>` instead, the keys would widen to `string`
 * and a mistyped route would compile. A key has no leading slash and no file ending, and loadView
 * puts it into a file path as it stands. Capitals and odd spellings such as 'user/idCrad/idCrad'
 * thus have to agree with the folder and file, and a rename has to touch both. The compiler
 * doesn't check that the file exists: a row without one ends on the NoPage component.
 */
const table = {
  // Shell and account
  'ad/init': { root: true },
  'login/index': { title: '登录首页', keyboard: 'slide' },
  'index/start': { title: '启动页', native: true },
  'login/register': { title: '免费注册', keyboard: 'slide' },
  'login/rules': { title: '协议', bar: 'white' },
  'login/forget': { title: '忘记密码', keyboard: 'slide' },
  'user/set/revisepassword': { title: '修改密码', bar: 'white' },
  'set/userce': { title: '使用手册', bar: 'white', native: true },
  'user/set/changebinding': { title: '换绑手机', bar: 'white' },
  'user/set/accountset': { title: '账户与安全', keyboard: 'slide' },
  'set/aboutus': { title: '关于我们' },
  'set/tobeopened': { title: '待开放', bar: 'white' },
  'ad/aboutmePage': { bar: 'white' },
  'invite/invite': { popup: true, lightStatus: true },
  'bindPopup/bindPopup': { popup: true, lightStatus: true },

  // Home tab
  'index/main': { title: '首页', tab: true, root: true, native: true },
  'index/point': { title: '点位查看', bar: 'white', native: true },
  'index/optimizationList': { title: '形象优选', bar: 'white', native: true },

  // Finding a shop
  'index/knowledge': { title: '小知识', pull: true, bottomAt: 50 },
  'knowledge/knowledgedetail': { title: '小知识详情', bar: 'white' },
  'search/mainsearch': { title: '主页搜索' },
  'knowledge/selectknowledge': { title: '搜索小知识' },
  'shop/shoplist': { title: '门店列表', bar: 'white', pull: true },
  'shop/shoplistn': { title: '门店列表', bar: 'white', pull: true, native: true },
  'shop/selectshoplist': { title: '门店搜索', bar: 'white', pull: true },
  'shop/newshoplist': { title: '新入驻店铺', bar: 'white', pull: true },
  'function/citychoose': { title: '城市选择', bar: 'white' },
  'function/nextcitychoose': { title: '下一级地区选择', bar: 'white' },
  'function/othercity': { title: '其他城市选择' },
  'user/HistoricalRecord/HistoricalRecord': { title: '历史维保门店' },

  // Shop page
  'shop/shopdetail': { title: '门店详情', pull: true },
  'shop/newshopdetail': { title: '门店详情', pull: true },
  'shop/shopevaluate': { title: '门店评论' },
  'shop/technician': { title: '技师资料' },
  'shop/technician/comment': { title: '技师评论', bar: 'white' },
  'shop/coupon': { title: '优惠券' },
  'shop/commodity/commoditydetail': { title: '服务详情', bar: 'white' },
  'shop/moreArticle/moreArticle': { title: '店铺文章' },

  // Cars and fleets
  'user/appeal/appeallist': { title: '申诉记录' },
  'user/appeal/appealinfo': { title: '申诉详情' },
  'user/car/carservice': { title: '我的车辆服务', bar: 'coral', pull: true, lightStatus: true },
  'user/addcar': { title: '添加爱车', bar: 'white', buttons: ['申报车型'] },
  'user/editcar': { title: '编辑车辆' },
  'user/questionappeal': { title: '问题申诉' },
  'user/cartype/choosetype': { title: '车辆品牌选择', bar: 'white', buttons: ['申报车型'] },
  'user/cartype/choosemodel': { title: '车辆型号选择', bar: 'white' },
  'user/declare': { title: '车辆申报' },
  'user/idCrad/idCrad': { native: true },
  'enterprises/certification/certification': { title: '企业认证', bar: 'blue' },
  'enterprises/enterprisesCar/enterprisesCar': { title: '添加爱车', bar: 'blue', buttons: ['人员管理'] },
  'enterprises/addCompanyCar/addCompanyCar': {},
  'enterprises/carUserList/carUserList': { title: '人员列表', bar: 'blue' },
  'enterprises/allUserList/allUserList': { title: '人员列表', bar: 'blue' },
  'enterprises/userCarList/userCarList': { title: '人员信息', bar: 'blue', buttons: ['移除人员'] },

  // Services, appointments and checkout
  'shop/shopservice/moreservice': { title: '更多服务' },
  'shop/shopservice/setmealdetail': { title: '套餐详情' },
  'shop/shopservice/singlemealdetail': { title: '单项服务详情' },
  'shop/payservice': { title: '购买服务', noSwipe: true },
  'shop/payquick': { title: '购买快洗服务', noSwipe: true },
  'shop/beginorder': { title: '开始预约' },
  'shop/package/mealdetail': { title: '套餐详情' },
  'shop/package/subscribetime': { title: '预约时间' },
  'order/quickorder': { title: '快洗订单', pull: true },
  'order/subscribelist': { title: '预约查看', lightStatus: true },

  // Work orders
  'order/allorder': { title: '全部订单', pull: true },
  'order/builderpeo': { title: '施工人员' },
  'order/ordernotice': { title: '订单消息', pull: true },
  'order/searchorder': { title: '搜索订单' },
  'order/sendorder': { title: '提交订单' },
  'order/paysuccess': { title: '订单已完成', noSwipe: true },
  'order/orderdetail': { title: '订单详情', pull: true },
  'order/finishorderdetail': { title: '已完成订单详情' },
  'order/finishordermandetail': { title: '已完成订单问题' },
  'order/finishedorder': { title: '已完成订单', pull: true },
  'order/payment': { title: '支付', noSwipe: true },
  'order/evaluate': { title: '发表评论' },
  'plus/evaluateorder': { title: '订单评价' },
  'plus/complaintshop': { title: '投诉店铺' },
  'active/maintaindetail': { title: '保养明细' },
  'order/aftersale': { bar: 'white' },

  // Products and product orders
  'shop/product/shopprolist': { title: '门店产品', pull: true, ground: 'white' },
  'shop/product/changeprolist': { title: '换货产品列表', pull: true, ground: 'white' },
  'shop/product/searchprolist': { title: '搜索产品列表', ground: 'white' },
  'shop/product/productdetail': { title: '产品详情' },
  'shop/product/productevaluate': { title: '产品评价' },
  'shop/product/createproorder': { title: '产品订单' },
  'shop/product/payproduct': { title: '支付产品', noSwipe: true },
  'shop/product/payproductlist': { title: '支付购物车', noSwipe: true },
  'shop/product/createlistorder': { title: '购物车创建订单', pull: true, ground: 'white' },
  'user/shoppingcar/shoppingcar': { title: '购物车' },
  'user/product/productindex': { title: '我的产品订单', pull: true },
  'user/product/productcollection': { title: '我的产品收藏', bar: 'coral', lightStatus: true },
  'order/product/prolist': { title: '产品订单', pull: true },
  'order/product/takepro': { title: '待取产品', pull: true },
  'order/product/proevaluate': { title: '待评价', pull: true },
  'order/product/finishpro': { title: '已完成', pull: true },
  'order/product/paydifference': { title: '支付差价', pull: true, noSwipe: true },
  'order/product/aftersale': { title: '换货/售后', pull: true },
  'order/product/tobepaid': { title: '待支付', pull: true },
  'order/product/proorderdetail': { title: '产品订单详情' },
  'order/product/alllist': { title: '全部订单', pull: true },
  'user/product/proreview': { title: '评价', bar: 'orange' },

  // Pick-up and return of the car
  'Access/accessindex': { title: '接车订单', pull: true },
  'Access/accessdetail': { title: '接车代驾', bar: 'orange', native: true },
  'Access/agreeaccessdetail': { title: '确认接车', bar: 'orange', native: true },
  'Access/inaccessdetail': { title: '接车订单', bar: 'orange', native: true },
  'Access/afteraccessdetail': { title: '已送车订单', noSwipe: true, native: true },
  'Tccess/tccessindex': { title: '送车订单', pull: true },
  'Tccess/tccessdetail': { title: '送车代驾', bar: 'orange', native: true },
  'Tccess/agreetccessdetail': { title: '确认送车', bar: 'orange', native: true },
  'Tccess/intccessdetail': { title: '送车订单', bar: 'orange', native: true },
  'Tccess/aftertccessdetail': { title: '已送车订单', noSwipe: true, native: true },

  // Wallet and points
  'user/integral/index': { title: '我的积分' },
  'user/billdetail': { title: '账单详情' },
  'user/balance/userbalance': { title: '我的余额' },
  'user/balance/money': { title: '提现', pull: true },
  'user/balance/moneybinding': { title: '提现绑定' },
  'user/balance/empower': { title: '服务授权' },
  'user/bill': { title: '账单', pull: true },
  'user/historybill': { title: '历史账单' },
  'user/balance/detailPage': {},
  'integral/integral': {},
  'integral/IntegralRecord': { title: '积分记录', bar: 'amber' },
  'integral/withdrawalCredit/withdrawalCredit': {},

  // Rights, coupons and purchased services
  'user/legalright/legalindex': { title: '我的权益包', noSwipe: true },
  'user/legalright/legaldetail': { title: '我的权益包', noSwipe: true },
  'user/legalright/legalshuoming': { title: '权益包说明' },
  'user/raise/raiseindex': { title: '我的养车币' },
  'user/active/useractivecard': { title: '我的vip卡', lightStatus: true },
  'user/active/buyactivedetail': { title: '已购VIP卡详情', lightStatus: true },
  'user/purchased/userpurchased': { title: '已购服务', lightStatus: true },
  'user/purchased/purchaseddetail': { title: '已购服务详情', lightStatus: true },
  'user/purchased/buymealdetail': { title: '已购套餐内容', lightStatus: true },
  'user/purchased/buysinglemealdetail': { title: '已购服务内容', lightStatus: true },
  'user/active/daili': { title: '代理招聘', bar: 'white' },
  'plus/bannerweb': { title: '轮播图详情', bar: 'white' },
  'plus/rules': { title: '使用规则', bar: 'white', buttons: ['关闭'], noSwipe: true, oldWebView: true },
  'plus/openplus': { title: '尊享彩卡' },
  'plus/memberrecharge': { title: '会员充值', bar: 'white' },
  'plus/customer': { title: '客服中心', bar: 'white' },
  'plus/couponcenter': { title: '优惠券' },
  'plus/extension': { title: '推广', bar: 'white' },
  'plus/cardbag': { title: '红包卡券', bar: 'white' },
  'user/legalright/legalbuyRecord': {},
  'user/earnedInterest/earnedInterest': { title: '已领权益', bar: 'run' },

  // VIP cards, activity centre and campaigns
  'active/advertview': { title: '广告', bar: 'white' },
  'active/activecenter/centerindex': { title: '活动中心' },
  'active/squarevip': { title: 'VIP卡', bar: 'coral', lightStatus: true },
  'active/aboutus': { title: '了解我们', bar: 'white' },
  'active/payvipcard': { title: '购买vip卡', noSwipe: true },
  'active/activehall': { title: '活动会场' },
  'active/activedetail': { title: '活动详情', lightStatus: true },
  'active/useractivedetail': { title: '活动详情', lightStatus: true },
  'active/couponactive': { lightStatus: true },
  'active/activecenter/couponPage': { title: '全部优惠券', bar: 'white' },
  'active/activecenter/goodscapsule': { title: '全部商品', bar: 'white' },
  'active/activecenter/servicecapsule': { title: '全部服务', bar: 'white' },
  'webVue/index': { bar: 'white' },
  'webVue/activity': { bar: 'white', noSwipe: true, oldWebView: true },
  'webVue/allActivity': { bar: 'white', buttons: ['关闭'], noSwipe: true, oldWebView: true },
  'webVue/allAdWeb': { bar: 'white', buttons: ['关闭'], noSwipe: true, oldWebView: true },
  'webVue/lotteryWeb': { bar: 'white', buttons: ['×'], oldWebView: true },

  // Messages
  'index/mailist': { title: '通讯录', pull: true },
  'IM/IMlist': { title: '消息', pull: true, tab: true, root: true },
  'IM/groupset': { title: '群聊设置' },
  'IM/groupnotice': { title: '群公告' },
  'IM/historynotice': { title: '群历史公告' },
  'IM/groupmember': { title: '群成员管理' },
  'IM/addfriends': { title: '添加好友' },
  'IM/application': { title: '好友申请' },
  'IM/invitehaoyou': { title: '邀请好友' },
  'TUI-Chat/chat': {},
  'IM/FriendApp': {},
  'IM/userComplain/userComplain': { title: '用户投诉', bar: 'white' },
  'IM/userComplain/addComplain': { title: '用户投诉', bar: 'white' },

  // Square, billboards and questions
  'index/discover': { title: '发现' },
  'index/square': { title: '广场', pull: true, tab: true, root: true },
  'square/newShop': {},
  'square/Billboard': { title: '榜单' },
  'square/BillboardDetaile': { title: '榜单详情' },
  'square/newPage/newPage': { bar: 'white' },
  'square/postAnswers': {},
  'square/answerList': {},
  'square/questionsDetail': { title: '问答', bar: 'run' },
  'square/vote': {},
  'index/questionsList': { title: '问答列表', pull: true },
  'index/postProblem': {},
  'index/problemInfo': {},

  // Topics and articles
  'square/seachPages': {},
  'square/publishPage': { title: '我的发布', pull: true },
  'square/Favorites': { title: '我的收藏' },
  'square/ConcernedPeople': {},
  'square/topicDetails/topicDetails': { keyboard: 'slide' },
  'square/recommend/recommend': {},
  'square/topicAll/topicAll': { native: true },
  'square/topic/topic': {},
  'square/shop/shop': {},
  'square/articleDetails/articleDetails': { keyboard: 'slide' },
  'square/NewAttention/NewAttention': {},
  'square/Likes/Likes': {},
  'square/chooseTopic': { title: '选择话题', bar: 'run' },
  'square/topicORarticle/topicORarticle': { title: '热门话题', bar: 'run' },

  // Car-friend circles
  'square/circlePage': {},
  'square/foundGroup/foundGroup': {},
  'square/city/city': {},
  'square/CarType/CarType': {},
  'square/lairage/lairage': { pull: true },
  'square/HistoryAnnouncement/HistoryAnnouncement': {},
  'square/lairageDetails/lairageDetails': {},
  'square/CarFriend/CarFriend': {},
  'square/myCircle/myCircle': {},
  'square/HistoryAnnouncement/newAnnouncement': {},

  // Me
  'shop/complaint/complaintindex': { title: '投诉列表', bar: 'orange' },
  'shop/complaint/complaintfeedback': { title: '投诉反馈', bar: 'orange' },
  'user/index': { title: '我的', pull: true, tab: true, root: true },
  'user/userinfo': { title: '个人基本信息' },
  'user/myheadpic': { title: '我的头像' },
  'user/userset': { title: '用户设置' },
  'user/aboutview': { title: '关于我们', bar: 'white' },
  'user/set/erweima': { title: '我的二维码', bar: 'white' },
  'user/set/about': { title: '关于' },
  'user/set/hisupdate': { title: '历史更新', bar: 'white' },
  'user/set/xiazai': { title: '版本下载', bar: 'white' },
  'user/collection': { title: '收藏列表', pull: true },
  'user/notice': { title: '我的通知', pull: true },
  'user/userevaluate': { title: '我的评价', pull: true },
  'user/userfootprint': { title: '我的足迹', pull: true },
  'plus/complaintcenter': { title: '问题与建议', bar: 'orange', buttons: ['历史建议'] },
  'plus/complaintdetail': { title: '投诉详情' },
  'user/webView': { bar: 'salmon', buttons: ['◎', ''] },
  'user/Registration/index': { title: '挂单', pull: true },
  'shop/mind/mindlist': { title: '建议列表', bar: 'orange' },
  'shop/mind/minddetails': { title: '问题与建议', bar: 'orange' },

  // Pages that come with the chat kit
  'TUI-Login/login': { bar: 'white' },
  'TUI-Index/index': {},
  'TUI-Conversation/conversation/conversation': { title: '会话列表', bar: 'red', lightStatus: true },
  'TUI-Conversation/create-conversation/create': {},
  'TUI-User-Center/mine/mine': {},
  'TUI-User-Center/about/about': { bar: 'white' },
  'TUI-User-Center/personal/personal': { bar: 'white' },
  'TUI-User-Center/cancel/cancel': { bar: 'white' },
  'TUI-User-Center/webview/webview': { bar: 'white' },
  'TUI-Group/create-group/create': { title: '创建群聊', bar: 'white' },
  'TUI-Group/join-group/join': {},
} satisfies Record<string, PageRow>

/**
 * The union of the keys above, so a new row extends it by itself, and a removed row turns the
 * typed uses of its name into compile errors. It exists for the compiler only. Names that arrive
 * as plain text at run time aren't checked by it, which is why `rows` and loadView take any string
 * and deal with unknown ones themselves.
 */
export type RouteName = keyof typeof table
/**
 * The template spreads over the union: 'index/main' gives '/pages/index/main', and so on for the
 * other names. `tabBar` is checked against it, so a tab can't point at a route that has no row.
 * The type covers the bare path; a literal with a query, such as '/pages/user/bill?id=1', doesn't
 * fit it. The prefix has to come off before a lookup, since `rows` and loadView work with the name
 * alone.
 */
export type Route = `/pages/${RouteName}`
/**
 * The same object as `table`, not a copy, under a wider type for lookups with a name known only at
 * run time. The `undefined` in it makes callers handle a name without a row. The wider type also
 * lets them read any field of PageRow from any row; `table` itself keeps the exact shape of each
 * row, where `bar` isn't known on a row that leaves it out.
 */
export const rows: Record<string, PageRow | undefined> = table

/** The bottom bar, left to right. */
export const tabBar: { text: string; page: Route }[] = [
  { text: '养车', page: '/pages/index/main' },
  { text: '广场', page: '/pages/index/square' },
  { text: '消息', page: '/pages/IM/IMlist' },
  { text: '我的', page: '/pages/user/index' },
]

/** The pages of a start are found at once; the list of all others would weigh as much as the start itself. */
const first = import.meta.glob<{ default: Component }>([
  './pages/ad/init.vue',
  './pages/index/{start,main}.vue',
  './pages/login/index.vue',
])
/** Fetches where the other pages lie, ahead of the first tap. */
export const findPages = () => import('./page-files')

/** The page's component; a route without a page of its own shows the way back. */
export async function loadView(name: string): Promise<Component> {
  // Has to equal a key of the glob letter by letter, with the leading './' and the '.vue', because
  // the maps are plain objects looked up by text. 'user/bill' becomes './pages/user/bill.vue'. The
  // name comes without '/pages/': given '/pages/user/bill', the result would be
  // './pages//pages/user/bill.vue', which matches no file.
  const path = `./pages/${name}.vue`
  // The order saves a download. 'index/main' is in `first`, so `??` stops there and the large list
  // isn't fetched; 'user/bill' isn't, so the list is awaited and searched. The module behind
  // findPages is loaded once, and later calls get the same one. The last case is wrapped in a
  // function to have the same shape as the glob's loaders, and so that NoPage is fetched only when
  // needed. `table` isn't consulted: the presence of a file decides, not that of a row. A list
  // that fails to load rejects the promise and doesn't lead to NoPage.
  const file = first[path] ?? (await findPages()).files[path] ?? (() => import('./pages/parts/NoPage.vue'))
  // Up to here `file` is only a loader; calling it is what fetches the page's code. The inner
  // parentheses matter: `default` has to be read from the loaded module, not from the promise. A
  // failed download rejects loadView's own promise, so the caller has to handle that. Once a page
  // has loaded, asking for it again gives the same component, as modules are evaluated once.
  return (await file()).default
}
