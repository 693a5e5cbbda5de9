/*
 * Composes promotional pictures as SVG text from a table of contents and a table of layouts. For a
 * fixed banner, the part of its name before the first hyphen chooses the layout; an activity gets
 * the `topic` layout and contents derived from its own data. Both go through `draw`, which shrinks
 * the type to the room it has, sets goods on the layout's places and stacks the layers from back
 * to front.
 */
import { icons } from '../../src/kit/icons/icons.ts'
import { activityById } from '../world/activities.ts'
import { goodsById } from '../world/goods.ts'
import { packageOf } from './goods.ts'
import { at, box, dot, gradient, line as stroke, numberOf, pick, shape, svg, widthOf, write } from './svg.ts'

/**
 * Light shade first, deep second: the ground runs from one to the other, and the button's label
 * takes the deep one.
 */
const schemes = {
  coral: ['#FF8A66', '#F4494B'],
  teal: ['#35B8A8', '#0C8580'],
  blue: ['#62A8FF', '#2A63E2'],
  amber: ['#FFBE5C', '#F98436'],
  green: ['#66C184', '#268F56'],
  violet: ['#A596F5', '#6A57D6'],
  rose: ['#FF97AA', '#E84E75'],
  ink: ['#4A6488', '#22354F'],
}
type Scheme = keyof typeof schemes

/** What stands beside the words: packages of goods, or an icon of the kit. */
interface Banner {
  title: string
  line: string
  colour: Scheme
  /**
   * Goods ids less 500000, so 97 means '500097'. The last number lies in front, on the last place.
   */
  goods?: number[]
  icon?: keyof typeof icons
  button?: string
}

/**
 * `text` does more than place the title: its last number is the room that title and line must fit
 * into, and an x of exactly half the width makes `draw` centre the words and move the button to
 * the bottom. `popup` does so with 280 of 560.
 */
interface Format {
  width: number
  height: number
  /** Where the title begins, and its largest type. */
  text: [x: number, y: number, size: number, width: number]
  /** Places for packages, the rearmost first: middle and scale. */
  places: [x: number, y: number, scale: number][]
}

/**
 * The keys are the first parts of the names in `banners`. A banner whose prefix has no entry here
 * would make `draw` throw while taking its arguments apart.
 */
const formats: Record<string, Format> = {
  // The header of `Home` lies over its upper half.
  top: {
    width: 750,
    height: 560,
    text: [44, 342, 52, 316],
    places: [
      [640, 306, 0.6],
      [550, 402, 0.72],
    ],
  },
  wide: {
    width: 702,
    height: 216,
    text: [36, 96, 40, 380],
    places: [
      [608, 92, 0.42],
      [508, 118, 0.5],
    ],
  },
  half: { width: 340, height: 180, text: [20, 58, 29, 190], places: [[262, 108, 0.4]] },
  quarter: { width: 166, height: 208, text: [16, 44, 25, 136], places: [[92, 142, 0.34]] },
  popup: {
    width: 560,
    height: 720,
    text: [280, 150, 58, 460],
    places: [
      [160, 390, 0.72],
      [410, 380, 0.7],
      [284, 440, 0.9],
    ],
  },
  splash: {
    width: 780,
    height: 1688,
    text: [390, 420, 76, 640],
    places: [
      [220, 900, 1.1],
      [570, 880, 1.05],
      [390, 1040, 1.4],
    ],
  },
  topic: {
    width: 750,
    height: 250,
    text: [44, 114, 46, 400],
    places: [
      [656, 112, 0.46],
      [540, 134, 0.56],
    ],
  },
  poster: {
    width: 750,
    height: 1100,
    text: [375, 190, 60, 620],
    places: [
      [210, 560, 1.1],
      [540, 540, 1],
      [380, 720, 1.3],
    ],
  },
}

const banners: Record<string, Banner> = {
  'top-season': {
    title: '换季备药季',
    line: '感冒清热 · 满 10 盒赠 2 盒',
    colour: 'coral',
    goods: [97, 103],
    button: '去备货',
  },
  'top-chronic': {
    title: '慢病用药折扣场',
    line: '心脑血管常用药低至 8 折',
    colour: 'blue',
    goods: [22, 26],
    button: '立即采购',
  },
  'top-devices': {
    title: '门诊检测仪器',
    line: '血压 · 血糖 · 体温 一站配齐',
    colour: 'teal',
    goods: [178, 176],
    button: '去看看',
  },
  'wide-herbs': { title: '道地饮片 任选九折', line: '产地直采，满三种即享', colour: 'green', goods: [165, 154] },
  'wide-service': {
    title: '次日送达 破损包赔',
    line: '正品保障，售后 24 小时内响应',
    colour: 'violet',
    goods: [137, 109],
  },
  'wide-live': { title: '药师直播间', line: '今晚 19:30 夏季腹泻用药', colour: 'amber', goods: [43, 41] },
  'wide-arriving': { title: '到货提醒', line: '紧俏商品到货第一时间通知', colour: 'blue', goods: [70, 64] },
  'wide-promotion': { title: '活动中心', line: '满减 满赠 换购，天天有', colour: 'coral', goods: [1, 99] },
  'wide-recharge': { title: '充值有礼', line: '充 5000 送 100，余额随时可用', colour: 'amber', icon: 'wallet' },
  'wide-poct': { title: '即时检验合作门诊', line: '指尖采血，10 分钟出报告', colour: 'teal', goods: [181, 183] },
  'half-new': { title: '新品速递', line: '本周上新', colour: 'blue', goods: [46] },
  'half-trial': { title: '新品试用', line: '低价尝鲜', colour: 'rose', goods: [87] },
  'half-chronic': { title: '慢病管理', line: '长期用药', colour: 'green', goods: [64] },
  'half-cold': { title: '感冒止咳', line: '换季必备', colour: 'amber', goods: [109] },
  'quarter-1': { title: '补益饮片', line: '道地药材', colour: 'amber', goods: [154] },
  'quarter-2': { title: '检测仪器', line: '精准可靠', colour: 'blue', goods: [176] },
  'quarter-3': { title: '敷料护理', line: '整箱更省', colour: 'teal', goods: [201] },
  'quarter-4': { title: '滋补安神', line: '口碑好货', colour: 'rose', goods: [137] },
  'quarter-5': { title: '统筹用药', line: '门诊可支付', colour: 'blue', goods: [36] },
  'quarter-6': { title: '基药专区', line: '一次配齐', colour: 'green', goods: [20] },
  'quarter-7': { title: '集采专区', line: '中选品种', colour: 'violet', goods: [14] },
  'quarter-8': { title: '厂家专区', line: '源头好价', colour: 'amber', goods: [118] },
  'popup-welcome': {
    title: '常用药特价',
    line: '阿莫西林胶囊等 10 款限时直降',
    colour: 'coral',
    goods: [6, 57, 1],
    button: '立即采购',
  },
  'popup-seckill': {
    title: '今日秒杀',
    line: '每日限量，售完即止',
    colour: 'violet',
    goods: [100, 201, 36],
    button: '去抢购',
  },
  'splash-1': { title: '诊所药房一站采购', line: '两千家门店的共同选择', colour: 'teal', goods: [99, 176, 1] },
  'splash-2': { title: '今日下单 明日送达', line: '正品药械，全程可追溯', colour: 'coral', goods: [154, 109, 22] },
  'topic-1': { title: '新品上市', line: '每周上新，抢先陈列', colour: 'blue', goods: [46, 12] },
  'topic-2': { title: '品牌馆', line: '厂家直供，正品保障', colour: 'violet', goods: [5, 99] },
  'topic-3': { title: '厂家专区', line: '源头好价', colour: 'teal', goods: [20, 118] },
  'topic-4': { title: '当季热销', line: '换季用药早备货', colour: 'coral', goods: [97, 103] },
  'topic-5': { title: '诊所热销', line: '同行都在采', colour: 'green', goods: [37, 1] },
  'topic-6': { title: '药店热销', line: '复购率高的口碑好货', colour: 'teal', goods: [109, 137] },
  'topic-7': { title: '超值套餐', line: '组合采购更划算', colour: 'amber', goods: [197, 57] },
  'topic-8': { title: '聚划算', line: '买的门店越多，价格越低', colour: 'rose', goods: [190, 184] },
  'topic-9': { title: '试用中心', line: '新品低价试用，满意再进货', colour: 'violet', goods: [134, 87] },
  'topic-10': { title: '统筹商品', line: '门诊统筹可用，结算省心', colour: 'blue', goods: [3, 61] },
  'topic-11': { title: '基药商品', line: '国家基本药物，常备常新', colour: 'green', goods: [8, 44] },
  'topic-12': { title: '集采商品', line: '集中采购价，货源稳定', colour: 'violet', goods: [15, 72] },
  'poster-service-1': { title: '放心采购', line: '每一盒都可追溯到生产批次', colour: 'blue', goods: [1, 99, 22] },
  'poster-service-2': {
    title: '售后无忧',
    line: '破损包赔 · 近效期可退 · 客服在线',
    colour: 'teal',
    goods: [109, 176, 154],
  },
}

function draw(
  { title, line, colour, goods = [], icon, button }: Banner,
  { width, height, text: [x, y, largest, room], places }: Format,
): string {
  const [light, deep] = schemes[colour]
  // True for `popup`, `splash` and `poster`. Shifting their x even slightly would turn the words
  // to start at that point instead of being centred on it.
  const centred = x * 2 === width
  const anchor = centred ? 'middle' : 'start'
  // `widthOf` is taken as the width at type size 1, so the quotient is the size that just fills
  // the room. A title of width 10 in `wide` gets 380 / 10 = 38 rather than the largest size, 40.
  const size = Math.min(largest, room / widthOf(title))
  // Follows the title's size but not below 15: in `quarter` a title of 25 would give 11.5, so 15
  // is used. It sets the button's size and the spacing, while the line itself may shrink further
  // to fit.
  const small = Math.max(size * 0.46, 15)
  const lineSize = Math.min(small, room / widthOf(line))
  // The frontmost place, which is also the centre of the two large circles and of an icon.
  const [middleX, middleY] = places.at(-1)!
  const reach = Math.max(width, height) * 0.34
  const rays =
    dot(middleX, middleY, reach, '#fff', 'opacity=".13"') +
    dot(middleX, middleY, reach * 0.7, '#fff', 'opacity=".14"') +
    dot(width * 0.06, height * 0.08, height * 0.2, '#fff', 'opacity=".08"') +
    shape(
      `M0 ${height * 0.86}C${width * 0.3} ${height * 0.74} ${width * 0.6} ${height * 1.02} ${width} ${height * 0.84}V${height}H0Z`,
      '#fff',
      'opacity=".1"',
    )
  // Fewer goods than places fill the places from the front: a single one in `topic` takes index 2
  // - 1 + 0 = 1. With more goods than places the first ones are dropped. Goods that aren't found
  // leave their place empty.
  const packages = goods
    .slice(-places.length)
    .map((number, index, all) => {
      const one = goodsById(String(500_000 + number))
      const [px, py, scale] = places[places.length - all.length + index]
      // A place names the middle of a package, so 200 scaled units are taken off each way. In
      // `wide` the front place at 508 with scale 0.5 starts at 508 - 100 = 408.
      return one ? at(px - 200 * scale, py - 200 * scale, packageOf(one), 0, scale) : ''
    })
    .join('')
  // Moved left and up by 0.36 of the height, which centres an icon drawn in 24 units: 24 × 0.03 is
  // 0.72 of the height.
  const sign = icon
    ? at(middleX - height * 0.36, middleY - height * 0.36, stroke(icons[icon], '#fff', 1.3), 0, height * 0.03)
    : ''
  // The label's width plus 1.1 of its type size on either side.
  const buttonWidth = widthOf(button ?? '') * small + small * 2.2
  // Centred layouts measure the button from the bottom edge, so it keeps its distance however tall
  // the picture is; the others hang it under the line of text.
  const [bx, by] = centred ? [x - buttonWidth / 2, height - small * 5] : [x, y + small * 2.4]
  // Later parts cover earlier ones, hence ground, rays, packages, then words. The dark veil over
  // the upper 40 per cent needs a height above 500 and words that aren't centred, which of these
  // formats only `top` meets.
  return svg(
    width,
    height,
    `<defs><linearGradient id="ground" x1="0" y1="0" x2="1" y2="1"><stop stop-color="${light}"/><stop offset="1" stop-color="${deep}"/></linearGradient>${gradient('veil', 'rgba(0,0,0,.16)', 'rgba(0,0,0,0)')}</defs>` +
      box(0, 0, width, height, 'url(#ground)') +
      rays +
      (height > 500 && !centred ? box(0, 0, width, height * 0.4, 'url(#veil)') : '') +
      packages +
      sign +
      write(x, y, title, { size, colour: '#fff', weight: 800, anchor, spacing: size * 0.02 }) +
      write(x, y + small * 1.55, line, { size: lineSize, colour: '#fff', anchor, opacity: 0.92 }) +
      (button
        ? box(bx, by, buttonWidth, small * 2.1, '#fff', small * 1.05) +
          write(bx + buttonWidth / 2, by + small * 1.4, button, {
            size: small,
            colour: deep,
            weight: 700,
            anchor: 'middle',
          })
        : ''),
    true,
  )
}

export function bannerPicture(name: string): string | undefined {
  // Only the first part counts: 'poster-service-1' uses `poster`. A name missing from `banners`
  // gives undefined.
  const [format] = name.split('-')
  return banners[name] && draw(banners[name], formats[format])
}

export function activityPicture(id: string): string | undefined {
  const activity = activityById(id)
  if (!activity) return undefined
  const {
    header: { activityName },
    offers,
  } = activity
  // Chosen by a number made from the id. It also depends on the list of schemes, so adding or
  // reordering schemes may recolour existing activities.
  const colour = pick(Object.keys(schemes) as Scheme[], numberOf(id))
  // With three offers the line reads '3款商品参加'. With none, `||` puts in '全场' and the replacement
  // drops the measure word, giving '全场商品参加'. Two goods are taken because `topic` has two places,
  // and `draw` adds the 500000 subtracted here back on.
  return draw(
    {
      title: activityName,
      line: `${offers.length || '全场'}款商品参加`.replace('全场款商品', '全场商品'),
      colour,
      goods: offers.slice(0, 2).map(({ goodsId }) => Number(goodsId) - 500_000),
    },
    formats.topic,
  )
}
