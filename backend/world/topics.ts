/** The topics of the demo world, the newest first. */
import type { Vote } from '@/subjects/votes/api'
import { drawn } from '../pictures'
import { circleNamed } from './circles'
import { accountNamed, livingPost, remark, type Post, type Writer } from './posts'
import { moment } from './times'

/**
 * Turns short rows into full topics once, when the module loads, and keeps them in one list that
 * other code may change. write adds the author, the age and the talk through livingPost and fills
 * what a row leaves out with empty values. The ages are worked out from the places in the list, so
 * it comes out newest first without being sorted. Then one forwarded topic is put in where its age
 * fits, two topics get another state and one gets told remarks. These last steps find their topics
 * by title, so they must run after the list is built.
 */
export interface KeptTopic extends Post, Vote {
  title: string
  text: string
  pictures: string[]
  type: string
  heat: string
  /** The hot topic that it joins. */
  joins: string
  /** Makes it a hot topic itself, of this theme. */
  theme: string
  /**
   * The very topic that is passed on, not a copy, so a later change to it shows here too.
   */
  forwarded?: KeptTopic
}

/**
 * What a row may add. write turns a missing text into an empty one, missing photos into an empty
 * list, and a missing talk into 0.
 */
interface Written {
  heat?: string
  theme?: string
  joins?: string
  /**
   * The circle's name; write looks up its id.
   */
  circle?: string
  photos?: string[]
  /**
   * The question and its two answers. Having it at all is what marks the topic as a vote.
   */
  vote?: [title: string, yes: string, no: string]
  talk?: number
  city?: string
}
type Row = [by: Writer, type: string, title: string, text: string, more?: Written]
/**
 * The newest first. A row's place sets its age, so one put in the middle makes all below it seven
 * hours older, more or less. The second row has told remarks up to 90 minutes old; it is about
 * eight hours old itself and must stay older than they are, which it wouldn't be in first place.
 */
const rows: Row[] = [
  [
    '阿岚',
    '自驾游',
    '第一次自驾川西，这份检查清单帮了大忙',
    '胎压、刹车、防冻液、备胎，出发前一晚全过了一遍，路上一点没慌。',
    { photos: ['山路垭口', '湖边露营', '轮胎检查'], circle: '成都周末自驾', talk: 26 },
  ],
  [
    '小满',
    '用车经验',
    '洗完车当天就下雨的举手',
    '上周六刚做完精洗，晚上就下了一场大雨，轮眉上全是泥点。天气预报说多云，我信了。后来想想，雨水留在漆面上反而更伤车，洗还是该洗，只是别挑最贵的项目。你们呢？',
    {
      heat: '吐槽',
      theme: '吐槽大会',
      photos: ['江边停车'],
      vote: ['下雨前你会去洗车吗？', '会，脏了就洗', '不会，等天晴再说'],
      circle: '成都周末自驾',
      talk: 22,
    },
  ],
  [
    '林先生',
    '保养维修',
    '刹车异响，换了片还在响',
    '上周换了前刹车片，低速踩下去还是有尖锐的声音，热车以后好一些。师傅说是盘边起了台阶，需要光盘。有没有车友遇到过同样的情况，光盘之后能管多久，大概花多少钱？',
    { heat: '求助', talk: 14 },
  ],
  [
    '新手',
    '新车',
    '提车一个月，海边跑了一趟',
    '三天一千二百公里，油耗 5.8，座椅比想象中舒服。',
    { photos: ['海岸公路'], circle: '新手上路互助会', theme: '喜提爱车', talk: 0 },
  ],
  ['若琳', '保养维修', '雨刮多久换一次', '大家是按时间换，还是等刮不干净了再换？', { heat: '求助', talk: 8 }],
  [
    '老唐',
    '自驾游',
    '318 上加油别等到红灯亮',
    '过了雅江，油站间隔会变长，半箱就该加。自带一升玻璃水，飞虫多的时候用得上。',
    { theme: '用车心得', photos: ['山路雅江', '风景折多山'], circle: '成都周末自驾', talk: 11 },
  ],
  [
    '大刘',
    '用车经验',
    '朗逸 1.5L 七年油耗记录',
    '市区 7.2，高速 5.4，去年换了低滚阻轮胎以后又降了 0.3。表格在评论里，需要自取。',
    { theme: '爱车油耗', talk: 9 },
  ],
  [
    '果果',
    '用车经验',
    '接娃车里常备的五样东西',
    '湿巾、垃圾袋、薄毯、雨伞、一小瓶水。都放在副驾后面的挂袋里，孩子自己也够得着。',
    { heat: '分享', theme: '实用好物', photos: ['车内挂袋'], circle: '接娃车队', talk: 7 },
  ],
  [
    '陈默',
    '自驾游',
    '夜里的滨江路，随手一拍',
    '手机放在车顶，曝光两秒。',
    { theme: '每日一晒', photos: ['夜色滨江'], circle: '摄影与公路', talk: 5 },
  ],
  [
    '春生',
    '用车经验',
    '停车场出口只开一条道',
    '下班高峰排了二十五分钟，收费还按半小时算。',
    { heat: '吐槽', theme: '吐槽大会', talk: 12 },
  ],
  [
    '阿杜',
    '改装',
    '换了四个静音轮胎，值不值',
    '六十公里以下差别不大，上了高速能听出来，后排更明显。贵四百块一条，跑高速多的可以考虑。',
    { photos: ['轮胎花纹'], talk: 6 },
  ],
  [
    '一禾',
    '自驾游',
    '后备厢露营收纳，一层一层来',
    '最底下放桌椅，中间放帐篷，上面放吃的。关门之前看一眼后视镜能不能看到路。',
    { heat: '分享', photos: ['湖边露营', '风景草地', '车内后备厢'], circle: '露营车位', talk: 10 },
  ],
  [
    '老周',
    '用车经验',
    '远光灯晃眼，你怎么办',
    '我一般减速靠右，让他先走。',
    { heat: '吐槽', theme: '吐槽大会', vote: ['该不该闪灯提醒对方？', '该，他可能忘了', '不该，容易斗气'], talk: 13 },
  ],
  [
    '青柠',
    '用车经验',
    '空调开 26 度和 24 度，油耗差多少',
    '同一条路跑了十天，差 0.2。还是怎么舒服怎么来吧。',
    { theme: '爱车油耗', talk: 4 },
  ],
  [
    '周骁',
    '保养维修',
    '自己换空调滤芯，十分钟的事',
    '手套箱拆下来四个卡扣，注意箭头朝下。旧的那片已经看不出颜色了。',
    { theme: '保养心得', photos: ['车内手套箱'], talk: 6 },
  ],
  [
    '林岚',
    '自驾游',
    '四姑娘山两日，朗逸也能去',
    '六点出发，都汶高速不堵，九点半到镇上。海拔高了动力会弱一点，别急着超车。',
    { photos: ['山路四姑娘山', '风景双桥沟'], circle: '成都周末自驾', talk: 12 },
  ],
  [
    '苏打',
    '新车',
    '电车冬天到底掉多少续航',
    '标 510，零下三度实际 380。提前十分钟预热座舱会好很多。',
    { theme: '用车心得', circle: '海豚电动生活', talk: 9 },
  ],
  [
    '小米',
    '新车',
    '海豚提车，第一次上高速',
    '导航说三小时，我开了四个半。',
    { theme: '喜提爱车', photos: ['高速服务区'], circle: '新手上路互助会', talk: 8 },
  ],
  [
    '贺兰',
    '改装',
    '合法改装也要备案，流程在这里',
    '轮毂样式、车身颜色变更后十天内到车管所登记。带上行驶证和身份证，当天能办完。',
    { heat: '分享', circle: '改装只走合法路', talk: 5 },
  ],
  [
    '海盐',
    '用车经验',
    '冬天热车到底要不要等',
    '启动后三十秒就可以慢慢开，别一上来就大油门。',
    { theme: '用车心得', talk: 10 },
  ],
  [
    '川子',
    '用车经验',
    '跑高速胎压打多少合适',
    '按门框上的标牌来，冷车时量。满载再加 0.1 到 0.2。',
    { theme: '用车心得', talk: 7 },
  ],
  [
    '九月',
    '用车经验',
    '新手第一年踩过的坑，看完能少花几千块冤枉钱',
    '贴膜没比价、保养没看手册、剐蹭两百块走了保险。',
    { theme: '用车心得', heat: '避坑', talk: 16 },
  ],
  [
    '渝生',
    '自驾游',
    '晒晒你的爱车和最常去的那条路',
    '我的是南山，每周三晚上，人少，灯好看。',
    { theme: '每日一晒', photos: ['夜色南山'], city: '重庆', talk: 12 },
  ],
  [
    '阿哲',
    '保养维修',
    '周末洗车，这三块布不要混用',
    '车身一块、轮毂一块、玻璃一块。混着用容易划出细纹。',
    { theme: '保养心得', photos: ['江边洗车'], circle: '周末洗车党', talk: 4 },
  ],
  [
    '小满',
    '用车经验',
    '小区充电桩报装经验',
    '物业盖章最慢，材料一次带齐。电力公司从受理到通电用了九天。',
    { theme: '实用好物', talk: 6 },
  ],
  [
    '阿岚',
    '自驾游',
    '海边的风把车门刮了',
    '停车记得看风向，迎着风开门很容易脱手。',
    { heat: '吐槽', photos: ['海边停车场'], talk: 3 },
  ],
  [
    '老周',
    '保养维修',
    '手动挡离合抖，多半是这两个原因',
    '飞轮有沟，或者油封渗油。别急着换三件套，先看清楚。',
    { theme: '保养心得', talk: 5 },
  ],
  [
    '陈默',
    '自驾游',
    '洛带古镇旁边新开的观景台',
    '车能直接开上去，停车免费，日落大概六点四十。',
    { photos: ['风景观景台', '山路日落'], circle: '摄影与公路', talk: 4 },
  ],
  [
    '若琳',
    '用车经验',
    '第一次自己加油，站错了边',
    '后来才知道仪表盘上那个小三角就是告诉你油箱在哪边的。',
    { heat: '吐槽', talk: 11 },
  ],
  ['周骁', '改装', '原厂音响只换喇叭，效果出乎意料', '四个门加起来六百，主机没动。', { talk: 2 }],
  [
    '春生',
    '用车经验',
    '日行三百公里，座椅腰托怎么选',
    '太厚的不行，背会离开椅背。三厘米左右刚好。',
    { theme: '实用好物', talk: 3 },
  ],
  [
    '一禾',
    '自驾游',
    '雨天露营，车尾帐救了我们',
    '排水绳一定要系低一点。',
    { photos: ['湖边车尾帐'], circle: '露营车位', talk: 2 },
  ],
  [
    '青柠',
    '用车经验',
    '高速服务区的充电桩，凌晨三点也要排队',
    '前面六台车，每台四十分钟。',
    { heat: '吐槽', circle: '海豚电动生活', talk: 6 },
  ],
  [
    '大刘',
    '保养维修',
    '火花塞六万公里拆下来什么样',
    '电极已经圆了，换完怠速稳了不少。',
    { theme: '保养心得', talk: 3 },
  ],
  [
    '海盐',
    '自驾游',
    '环海南岛，第三天',
    '东线人少，路边的椰子八块一个。',
    { photos: ['海岸日出', '海边小路', '海口夜色'], talk: 2 },
  ],
]
/** The demo member has written for a while: more than one page of them. */
const earlier: [title: string, text: string][] = [
  ['西岭雪山脚下，停车有讲究', '靠里的车位背阴，早上会结冰。'],
  ['朗逸后视镜起雾怎么办', '开后风挡加热，两边的镜子也会一起热。'],
  ['龙泉山看城市，七点前到', '再晚就没有车位了。'],
  ['换了一副雨刮，世界清静了', '三段式的，四十多块，自己装。'],
  ['青城后山的路修好了', '弯还是那么多，慢慢开。'],
  ['五万公里，记一笔', '换过一次刹车片、两次轮胎，没有出过毛病。'],
  ['都江堰夜啤酒，代驾排队两小时', '建议提前约好，或者坐动车。'],
  ['小区门口的减速带，到底多高', '朗逸满载会蹭到底，绕着走吧。'],
  ['三环高架早高峰记录', '七点二十出门，和七点四十差了半个小时。'],
  ['给后座装了一个小桌板', '孩子写作业，大人吃早饭。'],
  ['第一次上高原，慢就是快', '路上遇到的老师傅教的，记到现在。'],
]

/**
 * The seed goes to livingPost alone; the age is given apart from it, so two topics may share a
 * seed.
 */
function write([by, type, title, text, more = {}]: Row, minutesAgo: number, seed: number): KeptTopic {
  const { heat = '', theme = '', joins = '', circle, photos = [], vote, talk = 0, city = '成都' } = more
  // Without a vote the three texts are empty, never undefined, as are the other texts that a row
  // leaves out.
  const [voteTitle = '', voteYes = '', voteNo = ''] = vote ?? []
  const pictures = photos.map(name => drawn('photo', name))
  // livingPost comes first, so the fields below it win. The text is markup: a paragraph with the
  // words, then one for each picture. pictures lists the same addresses again, for places that
  // need them without the text. The circle is looked up only if the row names one.
  return {
    ...livingPost(accountNamed(by), minutesAgo, seed, talk),
    title,
    text: `<p>${text}</p>${pictures.map(picture => `<p><img src="${picture}" alt="图像"></p>`).join('')}`,
    pictures,
    type,
    heat,
    theme,
    joins,
    city,
    circleId: circle ? circleNamed(circle).circleId : '',
    vote: vote ? 1 : 0,
    voteTitle,
    voteYes,
    voteNo,
  }
}
/**
 * In minutes, the unit in which write takes an age.
 */
const hour = 60
/**
 * Rows lie seven hours apart, plus less than 50 minutes so that the times look uneven; that is too
 * little to change their order. The second is 25 + 420 + 37 = 482 minutes old. The member's
 * earlier topics start at 300 days and go back 26 days at a time, far behind the last row, which
 * is about ten days old.
 */
export const topics: KeptTopic[] = [
  ...rows.map((row, k) => write(row, 25 + k * 7 * hour + ((k * 37) % 50), k)),
  ...earlier.map(([title, text], k) =>
    write(['林岚', '用车经验', title, text, { talk: k % 4 }], (k * 26 + 300) * 24 * hour + k * 71, k),
  ),
]

/**
 * Titles serve as keys here. Change one in the rows and it must change in the calls below, or
 * nothing is found and loading the module fails.
 */
const named = (title: string) => topics.find(topic => topic.title === title)!
/**
 * Starts from an empty topic of the same type and then sets the text, so the words stand there
 * plain, without the paragraph that write puts around them. There is no title, and no talk to
 * begin with.
 */
const forward = (by: Writer, words: string, of: KeptTopic, minutesAgo: number): KeptTopic => ({
  ...write([by, of.type, '', ''], minutesAgo, 4),
  text: words,
  forwarded: of,
})
// Place and age belong together: 20 hours are 1200 minutes, between the third row with 889 and the
// fourth with 1296, hence index 3.
topics.splice(3, 0, forward('陈默', '这里我去过，晚上更好看', named('晒晒你的爱车和最常去的那条路'), 20 * hour))
// Two that only their author still sees
named('都江堰夜啤酒，代驾排队两小时').state = 0
named('换了一副雨刮，世界清静了').state = -1

/** The talk below one of them is told, with more replies than a page holds. */
const [asked, heard] = [accountNamed('小满'), accountNamed('阿岚')]
// These go in front of the remarks that the topic already has. The two remarks run from new to
// old, 60 and then 90 minutes ago, but the replies under the first run forward, 55, 48 and 40
// minutes ago, so that they read as a conversation. In each reply, to is the person answered, who
// need not be the one who wrote the remark.
named('洗完车当天就下雨的举手').remarks.unshift(
  remark(heard, '举手，连着三次了。现在洗车前先看雷达图，比预报准。', {
    time: moment(-60),
    replies: [
      remark(asked, '哪个软件看的？推荐一下', { to: heard, time: moment(-55) }),
      remark(accountNamed('林先生'), '手机自带天气里就有，点降雨那一栏', { to: asked, time: moment(-48) }),
      remark(asked, '找到了，谢谢！', { to: accountNamed('林先生'), time: moment(-40) }),
    ],
  }),
  remark(accountNamed('林先生'), '下雨正好免费冲一遍，回家擦干就行', {
    picture: drawn('photo', '雨后山路'),
    time: moment(-90),
  }),
)
