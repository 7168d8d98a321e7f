/** The list of car brands with their models, as the platform publishes it. */
import type { Brand, BrandFile } from '@/subjects/cars/api'
import { drawn } from '../pictures'
import { file } from '../hosts'

/**
 * A letter, then its brands. Each line below a brand holds a maker or series and its models, each with its
 * displacements or ranges; "=" stands before the versions of a model that has several.
 */
const list = `
A
奥迪
 一汽奥迪: A3 35TFSI,40TFSI | A4L 35TFSI,40TFSI,45TFSI | A6L = 2022款 40TFSI,45TFSI,55TFSI = 2024款 40TFSI,45TFSI | Q3 35TFSI,40TFSI | Q5L 40TFSI,45TFSI
 进口奥迪: A8L 50TFSI,55TFSI | Q7 45TFSI,55TFSI
阿维塔
 阿维塔汽车: 07 增程230KM,纯电650KM | 11 630KM,730KM | 12 增程245KM,纯电705KM
B
宝马
 华晨宝马: 3系 2.0T低功率,2.0T高功率 | 5系 = 2021款 2.0T低功率,2.0T高功率 = 2024款 2.0T低功率,2.0T高功率 | X1 1.5T,2.0T | X3 2.0T | i3 526KM,592KM
 进口宝马: 7系 2.5T,3.0T | X5 3.0T,4.4T
奔驰
 北京奔驰: C级 1.5T,2.0T | E级 2.0T | GLC 2.0T | EQE 717KM,752KM
 进口奔驰: S级 2.5T,3.0T | GLE 2.5T,3.0T
本田
 东风本田: 思域 1.5T,2.0L混动 | CR-V = 燃油版 1.5T = 混动版 2.0L混动 = 插混版 2.0L插混 | XR-V 1.5L,1.5T
 广汽本田: 雅阁 1.5T,2.0L混动 | 飞度 1.5L | 奥德赛 2.0L混动
别克
 上汽通用别克: 君威 1.5T,2.0T | 君越 1.5T,2.0T | 威朗 1.5L,1.5T | GL8 = 商务车 2.0T = 陆尚 2.0T = 世纪 2.0T轻混
比亚迪
 王朝: 秦PLUS = DM-i 1.5L插混55KM,1.5L插混120KM = EV 420KM,510KM | 汉 = DM-i 1.5T插混125KM,1.5T插混200KM = EV 605KM,701KM | 宋PLUS = DM-i 1.5L插混110KM,1.5L插混150KM = EV 520KM,605KM | 唐 1.5T插混115KM,2.0T
 海洋: 海豚 301KM,401KM,420KM | 海豹 550KM,650KM,700KM | 海鸥 305KM,405KM
保时捷
 进口: Macan 2.0T,2.9T | Cayenne 3.0T,4.0T | Panamera 2.9T,4.0T | Taycan 88度,105度
C
长安
 长安汽车: 逸动 1.4T,1.6L | CS55 PLUS 1.5T | CS75 PLUS 1.5T,2.0T | UNI-V 1.5T,2.0T
 长安启源: A07 增程200KM,515KM,710KM
长城
 长城炮: 商用炮 2.0T汽油,2.0T柴油 | 山海炮 2.4T,3.0T
D
大众
 上汽大众: 朗逸 1.5L,1.4T,1.5T | 帕萨特 1.4T,2.0T | 途观L = 2022款 1.4T,2.0T = 2024款 1.5T,2.0T | Polo 1.5L | ID.3 430KM,451KM
 一汽-大众: 速腾 1.2T,1.4T,1.5T | 迈腾 1.4T,2.0T | 高尔夫 1.4T,1.5T,2.0T | 探岳 1.4T,2.0T
 进口大众: 途锐 2.0T,3.0T
东风风神
 东风乘用车: 奕炫 1.5T,1.6L | 皓瀚 1.5T,1.5T混动
F
丰田
 一汽丰田: 卡罗拉 = 燃油版 1.2T,1.5L = 双擎 1.8L混动 | RAV4荣放 2.0L,2.5L混动 | 亚洲龙 2.0L,2.5L | bZ4X 400KM,615KM
 广汽丰田: 凯美瑞 2.0L,2.5L,2.5L混动 | 雷凌 1.2T,1.8L混动 | 汉兰达 2.0T,2.5L混动 | 赛那 2.5L混动
福特
 长安福特: 蒙迪欧 1.5T,2.0T | 福克斯 1.5L,1.5T | 锐界 2.0T,2.7T | 探险者 2.3T
G
广汽传祺
 传祺: GS4 1.5T | GS8 2.0T,2.0T混动 | M8 2.0T,2.0T混动
H
哈弗
 哈弗汽车: H6 1.5T,2.0T | 大狗 1.5T,2.0T | M6 1.5T | 枭龙MAX 1.5L插混105KM
红旗
 一汽红旗: H5 1.5T,2.0T | HS5 2.0T | E-QM5 431KM,610KM
J
吉利
 吉利汽车: 帝豪 1.5L | 星瑞 1.5T,2.0T | 星越L 1.5T混动,2.0T | 博越L 1.5T,2.0T
 吉利银河: E5 440KM,530KM | L7 55KM,115KM
捷达
 一汽-大众捷达: VA3 1.5L | VS5 1.4T | VS7 1.4T
极氪
 极氪智能: 001 656KM,741KM,1032KM | 007 688KM,870KM
K
凯迪拉克
 上汽通用凯迪拉克: CT5 2.0T | CT6 2.0T | XT5 2.0T
L
雷克萨斯
 进口雷克萨斯: ES 2.0L,2.5L混动 | RX 2.4T,2.5L混动 | NX 2.0L,2.5L混动
理想
 理想汽车: L6 增程212KM | L7 增程210KM,增程286KM | L9 增程280KM | MEGA 710KM
领克
 领克汽车: 01 2.0T | 03 1.5T,2.0T | 08 1.5T插混120KM,1.5T插混245KM
零跑
 零跑汽车: C10 410KM,530KM,增程210KM | C11 500KM,580KM | T03 310KM,403KM
路虎
 奇瑞捷豹路虎: 揽胜极光 2.0T | 发现运动版 2.0T
M
马自达
 长安马自达: 昂克赛拉 1.5L,2.0L | CX-5 2.0L,2.5L
名爵
 上汽名爵: MG5 1.5L,1.5T | MG7 1.5T,2.0T | MG4 425KM,520KM
O
欧拉
 欧拉汽车: 好猫 401KM,501KM | 芭蕾猫 401KM,500KM
Q
奇瑞
 奇瑞汽车: 艾瑞泽8 1.6T,2.0T | 瑞虎7 1.5T,1.6T | 瑞虎8 1.6T,2.0T | 小蚂蚁 301KM,408KM
起亚
 悦达起亚: K3 1.4T,1.5L | 狮铂拓界 1.5T,2.0T
R
日产
 东风日产: 轩逸 = 经典 1.6L = 燃油版 1.6L = e-POWER 1.2L混动 | 天籁 2.0L,2.0T | 逍客 1.3T,2.0L | 奇骏 1.5T
荣威
 上汽荣威: i5 1.5L,1.5T | RX5 1.5T | D7 1.5L插混125KM,610KM
S
斯柯达
 上汽斯柯达: 明锐 1.2T,1.4T,1.5L | 速派 1.4T,2.0T | 柯迪亚克 1.4T,2.0T
三菱
 广汽三菱: 欧蓝德 1.5T,2.0L,2.4L
斯巴鲁
 进口: 森林人 2.0L,2.5L | 傲虎 2.5L
T
特斯拉
 特斯拉中国: Model 3 606KM,713KM,623KM | Model Y 554KM,688KM,615KM
坦克
 坦克汽车: 300 2.0T | 400 2.0T插混105KM | 500 3.0T,2.0T插混110KM
W
蔚来
 蔚来汽车: ET5 560KM,710KM | ES6 500KM,625KM | EC6 505KM,630KM
问界
 赛力斯汽车: M5 增程230KM,620KM | M7 增程210KM,增程240KM | M9 增程225KM,增程275KM,630KM
沃尔沃
 沃尔沃亚太: S60 2.0T | S90 2.0T | XC60 = 燃油版 2.0T = 插混版 2.0T插混85KM
五菱
 上汽通用五菱: 宏光MINIEV 120KM,170KM,215KM | 缤果 203KM,333KM,410KM | 星光 70KM,150KM
X
现代
 北京现代: 伊兰特 1.5L,1.4T | 途胜L 1.5T,2.0L混动 | 索纳塔 1.5T,2.0T
小鹏
 小鹏汽车: P7 586KM,702KM | G6 580KM,755KM | MONA M03 515KM,620KM
小米
 小米汽车: SU7 700KM,830KM,800KM | YU7 760KM,770KM,835KM
雪佛兰
 上汽通用雪佛兰: 科鲁泽 1.0T,1.3T,1.5L | 探界者 1.5T
雪铁龙
 东风雪铁龙: C6 1.6T,1.8T | 凡尔赛C5 X 1.6T
Y
英菲尼迪
 东风英菲尼迪: Q50L 2.0T | QX50 2.0T
Z
众泰
 众泰汽车: T600 1.5T,2.0T
智己
 智己汽车: L6 650KM,750KM | LS6 502KM,701KM
`

/** The last word holds the leaves. */
const leaves = (text: string): [string, string[]] => {
  // Names may hold spaces themselves, so only the last one divides: "CS55 PLUS 1.5T" gives "CS55
  // PLUS" and ["1.5T"]. The text must have a space before its leaves, and none after the commas
  // between them.
  const at = text.lastIndexOf(' ')
  return [text.slice(0, at), text.slice(at + 1).split(',')]
}
/**
 * Turns one model into a pair of name and content, ready for Object.fromEntries. The content is a
 * plain list for a simple model, and an object of lists for one with versions.
 */
function readModel(text: string): [string, Brand['model'][string][string]] {
  // The spaces around "=" belong to the mark. "秦PLUS = DM-i 1.5L插混55KM,1.5L插混120KM = EV
  // 420KM,510KM" gives the name 秦PLUS and two versions, "DM-i" and "EV", each with its own two
  // leaves.
  const [name, ...versions] = text.split(' = ')
  // Without "=" the name is still joined to its leaves, so the whole text goes to leaves instead.
  return versions.length ? [name!, Object.fromEntries(versions.map(leaves))] : leaves(text)
}
/**
 * Goes through the list line by line and tells the three kinds apart by their form: a single
 * capital letter, a line that starts with a space, and anything else, which is a brand. Each line
 * belongs to the nearest one of the higher kind above it, so the order of the lines carries the
 * structure.
 */
function read() {
  // Only letters that stand in the list become keys, in the order of the list; E, for example, has
  // none.
  const brands: BrandFile = {}
  // The array of the current letter. The first line has to be a letter, since brands pushed into
  // this first array would be lost.
  let letter: Brand[] = []
  // The trim takes off the line breaks at both ends; an empty line would otherwise be read as a
  // brand without a name.
  for (const line of list.trim().split('\n')) {
    // Both names get the same array, so what is pushed to letter below also appears in brands. A
    // letter that came twice would start again with an empty array.
    if (/^[A-Z]$/.test(line)) letter = brands[line] = []
    else if (!line.startsWith(' ')) letter.push({ name: line, image: drawn('brand', line), model: {} })
    else {
      // A maker's line must hold ": " exactly once, since only the first two parts are used.
      const [maker, models] = line.trim().split(': ') as [string, string]
      // The last brand pushed is the one this line belongs to. Makers are kept per brand, so 进口
      // can stand under both 保时捷 and 斯巴鲁, but a maker repeated within one brand would replace its
      // earlier models.
      letter.at(-1)!.model[maker] = Object.fromEntries(models.split(' | ').map(readModel))
    }
  }
  return brands
}
// The list is read once, while this module loads, and handed over as finished JSON text.
file('web', '/car/carbarnd.json', JSON.stringify(read()))
