/*
 * Draws the demo pictures as SVG text. The same kind and name always give the same picture.
 *
 *   picture('shop', '云杉美车')      4:3, safe to crop to a square or to a wide header; so are the next two
 *   picture('service', '洗车')       finds its drawing by the words in the name, as 'product' and 'icon' do
 *   picture('product', '全合成机油')
 *   picture('icon', '洗车')          square, without ground; 'pale-icon' for one that isn't chosen
 *   picture('car', '朗逸'), picture('brand', '大众'), picture('person', '阿岚'), picture('licence', '川A8K62P', '林岚 朗逸')
 *   picture('banner', '秋季爱车体检', '12项检查，到店免费做'), 'strip' for the low ones
 *   picture('empty'), picture('failed'), picture('map'), picture('vip', '洗车畅享卡')  the face of a card, for light text
 *   picture('map', '路线')           with a way driven on it
 *   picture('photo', '山路')         what people photograph; the words choose the place: 海, 夜, 车内, 轮胎, 风景, or a road
 *   picture('nobody')               the face of who has none
 *   picture('paper', '营业执照', '云杉美车')  any document, and whose it is
 *   picture('mark', '热卖')          the small label that a shop lays on its goods
 */

const ink = '#46505a'
const steel = '#9aa7b2'
const mist = '#e4eaee'
const cream = '#fff9f2'
const glass = '#cfe6f2'
const water = '#5fb0dc'
const gold = '#f2b84b'
const coral = '#fe7657'
/**
 * The shade that belongs to coral: icons and services hand the two to a drawing as its paint and
 * shade.
 */
const deep = '#d94a2e'

/** Names that tell whose hair is long, and whose isn't; the others leave it to chance. */
const hers = /[妈岚怡桐琳梅晓满柠禾]/
const his = /[老大哲刘周先强军博国涛泽远豪新源杰宽杜川生骁爸]/

/** Ground, paint and shade that go together. */
const tints = [
  ['#ffe9e2', '#ff8b6e', '#d9583b'],
  ['#fff0d6', '#f0ae45', '#bf7e1b'],
  ['#e1eff9', '#6faedb', '#3a7cae'],
  ['#e0f2ea', '#65b597', '#378568'],
  ['#ece8f6', '#9c8bcb', '#6c5aa0'],
  ['#e8edf0', '#7f93a3', '#526677'],
]

// Shapes
const box = (x, y, w, h, r, fill) => `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${r}" fill="${fill}"/>`
const dot = (x, y, r, fill) => `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}"/>`
const oval = (x, y, rx, ry, fill) => `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${fill}"/>`
const area = (d, fill) => `<path d="${d}" fill="${fill}"/>`
/**
 * Strokes an open path without filling it. The round ends reach half the width beyond the path's
 * own points, so a line of width 8 ends 4 further out.
 */
const line = (d, colour, width) =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`
/**
 * Scales first and moves afterwards, so x and y are in the units of the surrounding drawing. With
 * put(7, 18, 0.85, …) the point 48 48 lands at 47.8 58.8.
 */
const put = (x, y, scale, what) => `<g transform="translate(${x} ${y}) scale(${scale})">${what}</g>`
/**
 * The pivot is the middle of the 96 x 96 square, so this suits only what is drawn in such a
 * square.
 */
const turn = (degrees, what) => `<g transform="rotate(${degrees} 48 48)">${what}</g>`
/**
 * The words may come from names, so the signs that would open markup become numeric references: &
 * turns into &#38;. `more` goes in as it stands and must be whole attributes. y is the baseline,
 * not the middle, of the text.
 */
const text = (x, y, size, fill, words, more = '') =>
  `<text x="${x}" y="${y}" font-size="${size}" fill="${fill}" ${more}>${words.replace(/[<>&]/g, sign => `&#${sign.charCodeAt(0)};`)}</text>`
const bold = 'font-weight="700"'
/**
 * With this, x is the centre of the words instead of their left end. Callers append further
 * attributes to it, such as the letter spacing.
 */
const middle = 'font-weight="700" text-anchor="middle"'

/**
 * Four tips, each r away from the centre. Every curve between two tips has the centre as its
 * control point, which pulls the sides inwards.
 */
const star = (x, y, r, fill = gold) =>
  area(
    `M${x} ${y - r}Q${x} ${y} ${x + r} ${y}Q${x} ${y} ${x} ${y + r}Q${x} ${y} ${x - r} ${y}Q${x} ${y} ${x} ${y - r}`,
    fill,
  )
/**
 * The path is drawn for a radius of 1 and scaled by r. Its tip is 1.6 r above y and its lowest
 * point 1.2 r below: at y 62 with r 9 it runs from 47.6 to 72.8.
 */
const drop = (x, y, r, fill = water) =>
  put(x, y, r, area('M0-1.6C.5-.8 1-.3 1 .2A1 1 0 1 1-1 .2C-1-.3-.5-.8 0-1.6', fill))
/**
 * The light rim ends at 0.56 of the radius, and spokes laid over it have to stay within that. With
 * r 84 the rim ends at 47, and the spokes in `photo` run from 7 to 41 off the centre.
 */
const tyre = (x, y, r) => dot(x, y, r, ink) + dot(x, y, r * 0.56, mist) + dot(x, y, r * 0.2, steel)

/** Body, front and rear window of a saloon, an off-roader and a hatchback, 200 x 80. */
const cars = [
  [
    'M7 60C5 50 10 45 21 43L58 37C72 24 84 17 104 17C126 17 140 24 153 36C172 37 186 40 191 47C194 53 194 58 193 63Q192 67 186 67H14Q8 67 7 60',
    'M67 37C78 27 88 22 101 22V37',
    'M107 22C122 22 133 27 143 36L107 37',
  ],
  [
    'M7 59C5 47 11 41 22 39L55 34C64 19 74 10 92 10H150C164 10 171 18 178 35C189 37 193 43 193 52V61Q193 67 186 67H14Q8 67 7 59',
    'M64 34C71 23 79 16 92 16H100V34',
    'M106 16H148C157 16 162 22 167 34H106',
  ],
  [
    'M12 60C10 50 15 45 26 42L58 36C70 22 82 15 102 15H136C156 15 170 26 178 42C186 45 187 51 187 57V61Q187 67 180 67H19Q13 67 12 60',
    'M67 36C77 25 86 20 100 20V36',
    'M106 20H134C148 20 157 26 164 36H106',
  ],
]
/**
 * Painted from back to front: shadow, body, sill, windows, lamps, and the tyres last, so that they
 * cover the sill. Lamps and tyres have fixed places, so each row of `cars` must suit wheels at x
 * 46 and 153 and lamps near both ends. The light lamp is on the left, so the car faces left. Its
 * shadow reaches down to y 82.
 */
const car = ([body, front, rear], paint, shade) =>
  area('M4 76H196Q184 82 100 82T4 76', '#46505a2a') +
  area(body, paint) +
  area('M8 57H192Q194 67 186 67H14Q7 67 8 57', shade) +
  area(front, glass) +
  area(rear, glass) +
  box(9, 48, 10, 6, 3, cream) +
  box(184, 47, 8, 7, 3, '#ffb59f') +
  box(108, 42, 12, 3, 1.5, shade) +
  tyre(46, 64, 15) +
  tyre(153, 64, 15)

/**
 * Drawn from its own upper left corner, with its foot at y 35; callers place it with `put`. Before
 * the shop, 166 + 35 = 201 sets it on the ground that begins at 198.
 */
const cone =
  area('M8 32L15 1H19L26 32', coral) +
  box(11, 12, 12, 5, 1, cream) +
  box(8, 22, 18, 5, 1, cream) +
  box(2, 30, 30, 5, 2, deep)

// What stands in a 96 x 96 square
const carFront =
  box(17, 66, 14, 14, 4, ink) +
  box(65, 66, 14, 14, 4, ink) +
  area('M13 52Q13 45 20 43L27 27Q29 22 35 22H61Q67 22 69 27L76 43Q83 45 83 52V69Q83 73 79 73H17Q13 73 13 69', coral) +
  area('M29 42L34 30H62L67 42', glass) +
  box(19, 51, 13, 8, 4, cream) +
  box(64, 51, 13, 8, 4, cream) +
  box(37, 58, 22, 7, 3.5, deep)
/**
 * `things` lists this function itself as a drawing, so its parameters must keep the order in which
 * `picture` passes paint and shade.
 */
const can = (paint, shade) =>
  box(34, 8, 18, 11, 3, ink) +
  area('M26 34Q26 22 38 21H50Q74 22 74 40V80Q74 88 66 88H34Q26 88 26 80', paint) +
  area('M56 30Q66 32 66 44V50H56', cream) +
  box(33, 54, 34, 24, 4, shade) +
  drop(50, 67, 7, gold)
/**
 * The label is left blank for the caller's sign. It spans x 31 to 65 and y 42 to 78, and a sign
 * added after the jug should fit in there.
 */
const jug = paint =>
  box(38, 8, 20, 12, 3, ink) +
  area('M22 36Q22 20 38 20H58Q74 20 74 36V80Q74 88 66 88H30Q22 88 22 80', paint) +
  box(31, 42, 34, 36, 4, cream)
/**
 * Strips of `width` side by side, `one` and `other` in turn, each with a rounded lower edge. Count
 * times width must match the roof above: 4 strips of 21 from x 6 end at 90, just as the roof of
 * the 门店 drawing does. The hem hangs 5 + width / 3 down, here 12.
 */
const awning = (x, y, width, count, one, other) =>
  Array.from({ length: count }, (_, k) =>
    area(`M${x + k * width} ${y}h${width}v5a${width / 2} ${width / 3} 0 0 1-${width} 0`, k % 2 ? other : one),
  ).join('')

/** Each drawing with the words that call for it; the first match counts. Products take the paint of their name. */
const things = [
  [/玻璃水/, () => jug(water) + drop(48, 62, 9)],
  [/防冻/, paint => jug(paint) + line('M48 46V74M36 53L60 67M60 53L36 67', water, 4)],
  [
    /品牌门店/,
    () =>
      area('M28 52L18 88L36 80L48 92L60 80L78 88L68 52', deep) +
      dot(48, 38, 33, coral) +
      dot(48, 38, 23, cream) +
      area('M48 22L53 33L65 34L56 42L59 54L48 48L37 54L40 42L31 34L43 33', gold),
  ],
  [
    /形象|积分/,
    () =>
      area('M14 30L32 46L48 20L64 46L82 30L76 70H20', gold) +
      box(18, 74, 60, 10, 4, coral) +
      dot(14, 27, 6, coral) +
      dot(48, 17, 6, coral) +
      dot(82, 27, 6, coral),
  ],
  [
    /会员|VIP|卡/,
    () =>
      turn(
        -8,
        box(6, 20, 84, 56, 9, ink) + box(6, 32, 84, 10, 0, gold) + box(16, 56, 30, 7, 3.5, gold) + star(74, 60, 10),
      ),
  ],
  [
    /快修/,
    () =>
      box(41, 6, 14, 12, 3, ink) +
      dot(48, 54, 36, coral) +
      dot(48, 54, 27, cream) +
      area('M53 32L34 58H46L42 77L62 50H50', gold),
  ],
  [
    /门店/,
    () =>
      box(14, 42, 68, 44, 5, '#f8dfc8') +
      box(22, 56, 22, 30, 3, ink) +
      box(52, 56, 22, 18, 3, glass) +
      area('M16 14H80L90 40H6', coral) +
      awning(6, 40, 21, 4, gold, deep),
  ],
  [
    /改装/,
    () =>
      area('M8 66A40 40 0 0 1 88 66Q88 72 82 72H14Q8 72 8 66', ink) +
      line('M20 62A28 28 0 0 1 62 38', mist, 7) +
      line('M70 44A28 28 0 0 1 76 62', coral, 7) +
      line('M48 64L62 48', gold, 5) +
      dot(48, 64, 6, gold),
  ],
  [
    /膜|装饰/,
    () =>
      area('M10 74L27 27Q29 22 35 22H80Q87 22 87 29V74', glass) +
      area('M10 74L27 27Q29 22 35 22H52L70 74', ink) +
      area('M52 22L70 74Q78 50 66 32Q60 24 52 22', coral) +
      box(8, 74, 81, 7, 3.5, steel),
  ],
  [/机油|玻璃水|防冻/, can],
  [
    /补胎/,
    () => tyre(46, 50, 38) + dot(70, 70, 19, cream) + dot(70, 70, 16, coral) + line('M70 62V78M62 70H78', cream, 5),
  ],
  [
    /胎/,
    () =>
      tyre(48, 48, 42) + [0, 72, 144, 216, 288].map(degrees => turn(degrees, box(45, 28, 6, 16, 3, steel))).join(''),
  ],
  [
    /电瓶/,
    (paint, shade) =>
      box(20, 18, 16, 12, 3, deep) +
      box(60, 18, 16, 12, 3, ink) +
      box(10, 27, 76, 56, 7, paint) +
      box(10, 27, 76, 16, 7, shade) +
      line('M22 62H36M29 55V69M60 62H74', cream, 5),
  ],
  [
    /雨刮/,
    (paint, shade) =>
      line('M16 78L56 40', ink, 7) +
      line('M22 20L88 58', paint, 8) +
      line('M26 14L92 52', steel, 4) +
      dot(16, 78, 8, shade),
  ],
  [
    /滤芯|空调/,
    paint =>
      box(10, 26, 76, 62, 8, paint) +
      box(18, 35, 60, 44, 4, cream) +
      line('M26 40V74M35 40V74M44 40V74M53 40V74M62 40V74M71 40V74', steel, 4),
  ],
  [
    /垫/,
    (paint, shade) =>
      area('M22 16H66Q72 16 73 22L82 82Q83 88 76 88H20Q13 88 14 82L16 22Q16 16 22 16', shade) +
      area('M28 24H61Q65 24 66 28L73 76Q73 80 69 80H27Q22 80 22 76L24 28Q24 24 28 24', paint) +
      line('M32 38H60M31 52H62M30 66H64', cream, 4),
  ],
  [
    /记录仪/,
    paint =>
      box(30, 16, 36, 16, 5, steel) +
      box(8, 30, 80, 50, 12, ink) +
      dot(34, 55, 18, paint) +
      dot(34, 55, 10, glass) +
      box(60, 43, 18, 6, 3, coral) +
      box(60, 57, 18, 6, 3, steel) +
      box(30, 80, 36, 8, 3, steel),
  ],
  [
    /香/,
    (paint, shade) =>
      box(36, 8, 24, 14, 4, shade) +
      area('M26 38Q26 24 40 23H56Q70 24 70 38V78Q70 88 60 88H36Q26 88 26 78', paint) +
      box(34, 46, 28, 28, 5, cream) +
      star(48, 60, 10, shade),
  ],
  [
    /蜡/,
    () =>
      area('M12 56V72Q12 86 48 86T84 72V56', coral) +
      oval(48, 56, 36, 14, deep) +
      oval(48, 55, 29, 10, cream) +
      area('M30 30Q30 22 38 22H62Q70 22 70 30V46Q70 54 50 54T30 46', gold) +
      star(80, 24, 9),
  ],
  [
    /内饰|座椅/,
    () =>
      box(30, 6, 24, 18, 8, coral) +
      area('M26 34Q26 26 34 26H50Q58 26 58 34L62 62H76Q84 62 84 70T76 80H38Q28 80 27 70', coral) +
      line('M37 36L42 64H72', deep, 4) +
      box(36, 82, 40, 7, 3.5, ink) +
      star(78, 34, 12),
  ],
  [
    /用品/,
    () =>
      dot(48, 48, 39, ink) +
      dot(48, 48, 29, cream) +
      area('M20 42H76L74 54Q60 52 56 76H40Q36 52 22 54', ink) +
      dot(48, 50, 9, coral),
  ],
  [/洗/, () => put(7, 18, 0.85, carFront) + drop(24, 18, 6) + drop(48, 13, 8) + drop(72, 18, 6)],
  [/保养/, () => can(coral, deep)],
  [/美容|镀/, () => put(7, 20, 0.85, carFront) + star(22, 20, 14) + star(76, 14, 10) + star(52, 18, 7)],
  [
    /抛光/,
    () =>
      box(12, 74, 54, 9, 4.5, gold) +
      box(18, 62, 42, 13, 5, ink) +
      area('M26 63V46Q26 32 40 32H78Q86 32 86 39T78 46H52V63', coral) +
      box(72, 32, 14, 14, 7, deep) +
      star(78, 68, 11),
  ],
  [
    /钣|漆/,
    () =>
      box(36, 12, 26, 22, 5, gold) +
      area('M22 36H72Q78 36 78 42V48Q78 54 72 54H58L64 84Q65 88 60 88H50Q46 88 45 84L38 54H22', coral) +
      box(14, 39, 10, 12, 3, ink) +
      dot(7, 34, 3, deep) +
      dot(5, 45, 3, deep) +
      dot(7, 56, 3, deep),
  ],
  [
    /代办/,
    () =>
      box(18, 14, 60, 74, 8, coral) +
      box(25, 24, 46, 57, 4, cream) +
      box(34, 8, 28, 14, 5, ink) +
      line('M36 52L45 61L61 42', deep, 7),
  ],
  [
    /定位|专修|刹车|底盘/,
    () =>
      line('M26 24H70M26 74H70M48 24V74', coral, 8) +
      box(12, 8, 18, 32, 6, ink) +
      box(66, 8, 18, 32, 6, ink) +
      box(12, 58, 18, 32, 6, ink) +
      box(66, 58, 18, 32, 6, ink) +
      dot(48, 49, 9, gold),
  ],
  [
    /更多/,
    () =>
      box(14, 14, 30, 30, 8, coral) +
      box(52, 14, 30, 30, 15, gold) +
      box(14, 52, 30, 30, 8, steel) +
      box(52, 52, 30, 30, 8, coral),
  ],
  [
    /车检/,
    () =>
      box(18, 16, 60, 70, 8, coral) +
      box(26, 28, 44, 50, 4, cream) +
      box(34, 9, 28, 14, 5, ink) +
      line('M37 54L46 63L61 44', deep, 6),
  ],
  [
    /救援/,
    () =>
      `<circle cx="48" cy="48" r="28" fill="none" stroke="${coral}" stroke-width="20"/><circle cx="48" cy="48" r="28" fill="none" stroke="${cream}" stroke-width="20" stroke-dasharray="15 29" stroke-dashoffset="7.5"/>`,
  ],
  [
    /法律/,
    () =>
      box(45, 14, 6, 66, 3, ink) +
      box(28, 78, 40, 8, 4, ink) +
      line('M18 28H78M18 30L8 54M18 30L28 54M78 30L68 54M78 30L88 54', steel, 4) +
      area('M4 54H32a14 12 0 0 1-28 0M64 54H92a14 12 0 0 1-28 0', gold),
  ],
  [
    /接驳/,
    () =>
      box(10, 24, 76, 48, 9, coral) +
      [18, 40, 62].map(x => box(x, 33, 16, 16, 3, glass)).join('') +
      box(10, 57, 76, 5, 0, deep) +
      tyre(29, 73, 10) +
      tyre(67, 73, 10),
  ],
  // repair, and whatever has no drawing of its own
  [
    /./,
    () =>
      turn(
        45,
        box(42, 34, 12, 50, 6, coral) +
          area('M36 10V24L48 31L60 24V10Q70 16 70 27Q70 42 54 45H42Q26 42 26 27Q26 16 36 10', coral),
      ) + turn(-45, box(45, 8, 6, 40, 2, steel) + box(40, 46, 16, 40, 7, ink)),
  ],
]

/** A thing on a step before an arch. */
const stage = ([ground, , shade], thing) =>
  box(0, 0, 320, 240, 0, ground) +
  area('M76 240V106a84 84 0 0 1 168 0V240', '#ffffff8c') +
  area('M0 206H320V240H0', shade + '1a') +
  area('M66 200V216a94 14 0 0 0 188 0V200', shade + '48') +
  oval(160, 200, 94, 14, '#fff') +
  oval(160, 201, 52, 6, '#46505a20') +
  put(87, 58, 1.52, thing)

/** Sky, sun, far and near hills, ground; by day and by night. */
const lights = [
  ['#cfe6f2', '#fff6dc', '#a5cbc4', '#7ab39a', '#6b9d86'],
  ['#ffdcc2', '#fff4dc', '#e8ab90', '#c38273', '#9c6c66'],
  ['#d7dff0', '#ffffff', '#aab9da', '#869bc4', '#7186ac'],
  ['#dcefe4', '#fff9e6', '#aed3b4', '#84b78d', '#739f7b'],
]
/**
 * The colours keep the order of the rows in `lights`, because `photo` takes either apart in the
 * same way. In the city, `far` paints the towers.
 */
const night = ['#33405e', '#ffe9ad', '#46557a', '#2b3550', '#262e44']
/**
 * Covers y 186 to 240 and is laid over the foot of whatever stands behind it. Saloons are placed
 * so that their tyres end near y 207, on the road: by the sea that is 128 + 79.
 */
const road = box(0, 186, 320, 54, 0, '#6a747e') + line('M10 222H60M100 222H150M190 222H240M280 222H330', '#e8ecef', 4)
/**
 * Left edge, top and width of each tower. All are 150 high, and the road has to hide their feet:
 * the highest one starts at 44 and ends at 194, just below the road's edge at 186. A top above 36
 * would leave a gap.
 */
const towers = [
  [0, 92, 46],
  [50, 60, 38],
  [92, 110, 50],
  [146, 44, 40],
  [190, 86, 52],
  [246, 66, 36],
  [286, 104, 40],
]
/** What stands before the camera, 320 x 240. */
function photo(name, pick) {
  // `pick` comes from `picture` and already carries the name, so the same words give the same
  // photo. The second argument only keeps one choice apart from another.
  const [, paint, shade] = pick(tints, 3)
  // The light is settled before the place. A name with both 夜 and 车内 therefore shows the inside of
  // a car with night colours behind the windscreen.
  const [sky, sun, far, near, ground] = /夜|城/.test(name) ? night : pick(lights, 5)
  const saloon = (x, y, scale) => put(x, y, scale, car(pick(cars, 7), paint, shade))
  // The far hills come first, as the near ones must cover their foot. Both are filled down to the
  // lower edge, so the ground can be laid over them at any height.
  const hills =
    area('M0 150L52 84L92 122L150 56L214 128L262 92L320 140V240H0', far) +
    area('M0 176Q70 128 150 164T320 150V240H0', near)
  // The three places of the sun keep clear of the mirror in the 车内 view, which covers x 148 to
  // 204: a sun at 232 begins at 208.
  const back = box(0, 0, 320, 240, 0, sky) + dot(pick([70, 232, 262], 11), 58, 24, sun)
  // The first place that matches wins, so the order of these tests matters when a name holds
  // several words. Roof and dashboard are laid over the landscape, and what they leave free is the
  // windscreen. The steering wheel reaches down to y 288 and is cut off by the picture's edge.
  if (/车内|内饰|方向盘/.test(name))
    return (
      back +
      hills +
      area('M0 0H320V26Q160 8 0 26', '#3b434b') +
      area('M0 158Q160 128 320 158V240H0', '#3b434b') +
      area('M0 176Q160 148 320 176V240H0', '#2f363d') +
      box(196, 170, 72, 44, 6, '#1f2429') +
      box(203, 177, 58, 30, 3, paint) +
      `<circle cx="98" cy="222" r="66" fill="none" stroke="#15191c" stroke-width="15"/>` +
      line('M40 216H156M98 222V290', '#15191c', 14) +
      dot(98, 220, 20, '#23292e') +
      box(148, 14, 56, 18, 8, '#23292e')
    )
  // The dark disc of radius 98 behind the tyre of 84 leaves a gap of 14 around it, as a wheel arch
  // does. The rotation is written out because `turn` has its pivot at 48 48, not at this wheel's
  // centre.
  if (/胎|轮|刹车/.test(name))
    return (
      box(0, 0, 320, 240, 0, paint) +
      area('M0 0H320V62Q250 26 160 26T0 62', shade) +
      box(0, 206, 320, 34, 0, '#6a747e') +
      dot(160, 138, 98, '#2b3238') +
      tyre(160, 138, 84) +
      [0, 72, 144, 216, 288]
        .map(degrees => `<g transform="rotate(${degrees} 160 138)">${box(153, 97, 14, 34, 6, steel)}</g>`)
        .join('')
    )
  if (/夜|城/.test(name)) {
    const floors = [0, 1, 2, 3]
    // Four rows of windows, 20 apart, the second and fourth brighter by their alpha. For the tower
    // at y 44 they start at 56, 76, 96 and 116. Each row is 22 narrower than the tower, with 8 of
    // that on its left.
    const tower = ([x, y, width]) =>
      box(x, y, width, 150, 2, far) +
      floors.map(k => box(x + 8, y + 12 + k * 20, width - 22, 6, 1, k % 2 ? '#ffe9ad90' : '#ffe9ad40')).join('')
    return back + towers.map(tower).join('') + road + saloon(56, 124, 1.05)
  }
  // The water runs to y 188, two units under the road's upper edge, so no sky shows between them.
  if (/海|湖|江/.test(name))
    return (
      back +
      box(0, 128, 320, 60, 0, '#8fc3da') +
      line('M30 146H96M140 158H236M250 142H300M60 172H120', '#ffffffa0', 4) +
      road +
      saloon(64, 128, 1)
    )
  // The only outdoor place without a road and a car.
  if (/风景/.test(name)) return back + hills + area('M0 206Q120 176 320 214V240H0', ground)
  // Any other name, an empty one too, gets hills and a road. At x 84 the car, 204 wide at this
  // scale, ends at 288 and stays in the picture.
  return back + hills + area('M0 180H320V240H0', ground) + road + saloon(pick([40, 84], 13), 126, 1.02)
}

/**
 * Builds a drawing from its arguments alone, without chance or stored state. `pick` folds the
 * name's code points into a 32-bit number that starts from `part`; the unsigned shift makes it
 * non-negative, and the remainder is the index. For an empty name and part 1 it is 7919 >>> 11 =
 * 3, the fourth entry of a longer list. Adding, removing or moving entries of a list changes what
 * existing names get.
 */
export function picture(kind, name = '', words = '') {
  // The name chooses, and each `part` of a drawing chooses for itself
  const pick = (list, part = 1) =>
    list[
      ([...name].reduce((sum, sign) => Math.imul(sum ^ sign.codePointAt(0), 16777619), part * 7919) >>> 11) %
        list.length
    ]
  // Kept whole as well as taken apart: `stage` wants the row itself, and the shop compares it by
  // identity.
  const tint = pick(tints)
  const [ground, paint, shade] = tint
  // An empty name is looked up as 修, which falls to the last entry. The first match wins, so
  // narrower words must stand before wider ones: 快修门店 gets the lightning of 快修, not the house of
  // 门店.
  const [found, thing] = things.find(([call]) => call.test(name || '修'))
  // Later parts cover earlier ones. A part that is left out must be an empty string, since `join`
  // would write `false` into the SVG as a word.
  const draw = (w, h, ...parts) =>
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${w} ${h}" font-family="PingFang SC,Noto Sans CJK SC,Microsoft YaHei,sans-serif">${parts.join('')}</svg>`

  // Each case returns, so a kind without a case, 'shop' among them, ends at the shop below.
  switch (kind) {
    case 'icon':
      return draw(96, 96, thing(coral, deep))
    // The opacity is on the group, so the drawing fades as one. Set on each shape, it would let
    // the covered ones show through.
    case 'pale-icon':
      return draw(96, 96, `<g opacity=".45">${thing(coral, deep)}</g>`)
    // Here the name chooses the paint as well as the drawing. `stage` scales the 96 units to about
    // 146, from x 87 to 233, which centres the thing in 320.
    case 'product':
      return draw(320, 240, stage(tint, thing(paint, shade)))
    // The ground follows the entry's place in `things`: 洗车 finds index 21, and (21 + 1) % 6 = 4
    // takes the fifth row of `tints`. Any other name that finds the same entry shares it.
    // Inserting or moving an entry shifts the grounds of those after it.
    case 'service': // one ground for one kind of service, whatever the shop calls it
      return draw(
        320,
        240,
        stage(tints[(things.findIndex(([call]) => call === found) + 1) % tints.length], thing(coral, deep)),
      )
    // The height is 84 rather than 80 because the shadow under the car reaches y 82.
    case 'car':
      return draw(200, 84, car(pick(cars, 7), paint, shade))
    // Shows just the first sign of the name, 大 for 大众. The baseline at 64 brings the middle of a
    // sign of size 44 near the disc's centre at 48.
    case 'brand':
      return draw(
        96,
        96,
        dot(48, 48, 46, shade),
        dot(48, 48, 40, cream),
        text(48, 64, 44, shade, name.slice(0, 1), middle),
      )
    case 'person': {
      // Long hair is drawn before shoulders and face so that it falls behind them; the hair over
      // the forehead comes last.
      const hair = pick(['#4a3b36', '#2f3338', '#7a5238'], 3)
      // A match anywhere in the name counts, and `hers` is asked first, so a name with signs of
      // both kinds gets long hair. With neither, the name's own number decides, and the same name
      // keeps its hair.
      const long = hers.test(name) || (!his.test(name) && pick([true, false], 5))
      return draw(
        96,
        96,
        box(0, 0, 96, 96, 0, ground),
        long ? box(24, 20, 48, 56, 22, hair) : '',
        area('M12 96Q14 70 48 70T84 96', paint),
        box(40, 56, 16, 20, 8, '#f3c7a6'),
        dot(48, 44, 19, '#fad7bb'),
        area('M28 44Q26 20 48 20T68 44Q62 32 48 33T28 44', hair),
      )
    }
    // The text is neither wrapped nor shortened, so the caller keeps it short: six signs of size
    // 56 from x 44 end near 380. The car spans x 372 to 696.
    case 'banner':
      return draw(
        710,
        364,
        box(0, 0, 710, 364, 0, ground),
        dot(560, 210, 190, '#ffffff80'),
        put(372, 158, 1.62, car(pick(cars, 7), paint, shade)),
        star(640, 92, 26) + star(420, 110, 16),
        text(44, 124, 56, '#333', name, bold) + text(44, 180, 30, '#666', words),
        box(44, 232, 152, 60, 30, '#333') + text(120, 272, 28, gold, '去看看', middle),
      )
    case 'strip':
      return draw(
        715,
        165,
        box(0, 0, 715, 165, 0, ground),
        dot(590, 92, 120, '#ffffff80'),
        put(478, 56, 1.1, car(pick(cars, 7), paint, shade)) + star(452, 50, 12),
        text(32, 76, 42, '#333', name, bold) + text(32, 122, 27, '#666', words),
      )
    // The name isn't written on the card; it only chooses the car and its paint.
    case 'vip':
      return draw(
        530,
        340,
        box(0, 0, 530, 340, 0, '#333'),
        dot(470, 70, 190, '#ffffff0a') + dot(430, 330, 150, '#ffffff0a'),
        line('M-20 300Q220 190 560 250M-20 330Q240 220 560 280', '#e4ab4733', 3),
        `<g opacity=".5">${put(300, 150, 1.05, car(pick(cars, 7), paint, shade))}</g>`,
        star(470, 60, 22) + star(432, 96, 11),
      )
    // Both use the first car in greys, whatever the name. The car's shadow ends at 92 + 82 = 174
    // and the cone's foot at 104 + 2 * 35 = 174, so they stand on one ground.
    case 'empty':
    case 'failed':
      return draw(
        320,
        200,
        oval(160, 172, 130, 12, '#efefef'),
        area(
          'M60 70a18 18 0 0 1 34-9a14 14 0 0 1 14 23H66a9 9 0 0 1-6-14M222 44a14 14 0 0 1 27-7a11 11 0 0 1 11 18H227a7 7 0 0 1-5-11',
          '#ededed',
        ),
        put(62, 92, 1, car(cars[0], '#d5dadd', '#bcc3c8')),
        kind === 'failed' ? put(222, 104, 2, cone) : '',
      )
    case 'licence': {
      // `width` is the length of the rule under the value, not a limit for the text. Both columns
      // end at the same edge: 44 + 80 + 536 and 380 + 80 + 200 are 660.
      const field = (x, y, width, label, value) =>
        text(x, y, 17, '#6b8f86', label) +
        text(x + 84, y, 21, '#333', value) +
        box(x + 80, y + 8, width, 1.5, 0, '#b9d2cb')
      // Split at spaces: the first word is the owner, the second the model, and further words are
      // dropped. Filtering out empty pieces lets the defaults step in when `words` is empty, and
      // makes double spaces harmless.
      const [owner = '林岚', model = '朗逸'] = words.split(' ').filter(Boolean)
      return draw(
        710,
        280,
        box(0, 0, 710, 280, 0, '#eaf3f0'),
        text(355, 48, 28, '#3f6b61', '机动车行驶证', middle + ' letter-spacing="6"'),
        field(44, 98, 200, '号牌号码', name) + field(380, 98, 200, '车辆类型', '小型轿车'),
        field(44, 146, 536, '所有人', owner),
        field(44, 194, 536, '住址', '四川省成都市'),
        field(44, 242, 200, '使用性质', '非营运') + field(380, 242, 200, '品牌型号', model),
      )
    }
    case 'certificate':
      return draw(
        320,
        240,
        box(0, 0, 320, 240, 0, cream),
        `<rect x="12" y="12" width="296" height="216" rx="6" fill="none" stroke="${gold}" stroke-width="4"/>`,
        text(160, 66, 28, deep, '职业资格证书', middle + ' letter-spacing="3"'),
        text(160, 122, 26, '#333', name, middle),
        box(70, 150, 110, 8, 4, mist) + box(70, 170, 80, 8, 4, mist) + box(70, 190, 96, 8, 4, mist),
        dot(236, 176, 28, coral) + star(236, 176, 18, cream),
      )
    // Only the title and the line below it are real text; three bars of 170, 140 and 110 stand for
    // the rest.
    case 'paper':
      return draw(
        320,
        200,
        box(0, 0, 320, 200, 0, '#eaf1f7'),
        text(160, 46, 24, '#41617c', name, middle + ' letter-spacing="3"'),
        text(28, 92, 20, '#333', words),
        [116, 138, 160].map((y, k) => box(28, y, 170 - k * 30, 8, 4, '#c9d8e4')).join(''),
        dot(256, 136, 30, '#c9d8e4') + star(256, 136, 18, '#eaf1f7'),
      )
    case 'photo':
      return draw(320, 240, photo(name, pick))
    case 'nobody':
      return draw(
        96,
        96,
        box(0, 0, 96, 96, 0, '#eceff1'),
        area('M12 96Q14 66 48 66T84 96z', '#b9c3ca') + dot(48, 40, 20, '#b9c3ca'),
      )
    case 'mark': {
      // 26 for each sign at font size 26, and 10 of margin on either side: 热卖 gives 2 * 26 + 20 =
      // 72, with the text centred at 36.
      const width = name.length * 26 + 20
      return draw(width, 40, box(0, 0, width, 40, 8, deep), text(width / 2, 29, 26, '#fff', name, middle))
    }
    // Any name brings the route, though the name itself isn't written; without one, `name && …`
    // yields the empty string that `draw` can join. The corners of the route lie on the wide white
    // streets, so whoever moves a street must move them too: 246 820 and 230 450 are on the one
    // from 210 -20 to 250 900.
    case 'map':
      return draw(
        750,
        880,
        box(0, 0, 750, 880, 0, '#f3f1ec'),
        area('M-20 560Q160 500 300 600T770 640V720Q560 760 320 690T-20 640', '#cde5f2'),
        box(420, 60, 170, 120, 30, '#ddebd3') + box(40, 330, 130, 110, 30, '#ddebd3'),
        line('M-20 230L770 290M-20 470L770 430M210-20L250 900M610-20L560 900M-20 800L770 850', '#fff', 20),
        line('M-20 90L770 130M400-20L410 900M90-20L110 900M-20 350L770 365M700-20L680 900', '#fff', 9),
        name && line('M246 820L230 450L578 440L600 130', deep, 12) + dot(246, 820, 22, deep) + dot(600, 130, 22, ink),
      )
  }

  // A shop: its sign, a glass door, and a bay with a car in it
  const sign = name.slice(0, 4)
  // The shop's own tint is left out, so the car in the bay differs in colour from the house. The
  // test by identity works because `pick` returns the very row of `tints`.
  const [, otherPaint, otherShade] = pick(
    tints.filter(other => other !== tint),
    13,
  )
  // Left edges of the door, 62 wide, and the bay, 144 wide. Either way they fill x 50 to 270 with
  // 14 between them: door 50 to 112 and bay 126 to 270, or bay 50 to 194 and door 208 to 270.
  // Other numbers must keep both within the wall, 38 to 282.
  const [door, bay] = pick(
    [
      [50, 126],
      [208, 50],
    ],
    5,
  )
  // Both inner picks choose among finished strings, one for the signboard and one for what stands
  // outside. The board comes before the text, which would vanish under it otherwise. The sign
  // holds at most four signs of the name, and the fourth brings the font down from 34 to 30. The
  // plant, tyres or cone come last, because the car may reach x 290 and they stand in front of it.
  return draw(
    320,
    240,
    box(0, 0, 320, 240, 0, ground),
    area('M8 84h34v120H8M46 40h40v160H46M232 28h36v170h-36M272 70h42v130h-42', '#ffffff80'),
    box(0, 198, 320, 42, 0, '#d9dddf') + box(0, 198, 320, 5, 0, '#c6ccd0'),
    box(38, 100, 244, 100, 0, cream),
    box(door, 118, 62, 82, 3, shade) + box(door + 5, 123, 24, 77, 2, glass) + box(door + 33, 123, 24, 77, 2, glass),
    box(bay, 118, 144, 82, 3, '#5b6670') + box(bay, 118, 144, 12, 3, steel),
    pick(
      [
        box(30, 62, 260, 44, 8, paint),
        area('M30 106V82Q30 76 36 75L160 54L284 75Q290 76 290 82V106', paint),
        area('M44 62H276L292 104H28', paint) + awning(28, 104, 33, 8, shade, cream),
      ],
      29,
    ),
    text(160, 96, sign.length > 3 ? 30 : 34, '#fff', sign, middle + ' letter-spacing="3"'),
    put(bay - 4, 134, 0.84, car(pick(cars, 7), otherPaint, otherShade)),
    pick(
      [
        box(294, 150, 6, 50, 2, '#a98467') + dot(297, 136, 19, '#8cc5a2') + dot(289, 150, 13, '#7ab792'),
        box(286, 188, 28, 13, 6, ink) + box(286, 172, 28, 13, 6, ink) + box(286, 156, 28, 13, 6, ink),
        put(284, 166, 1, cone),
      ],
      3,
    ),
  )
}
