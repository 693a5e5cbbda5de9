/*
 * Lays out the home page as data: its floors, the icons that lead elsewhere, and the adverts by
 * position. Entries get their target from `to`, and where that target names no goods, a selection
 * beside it does. Selections and links refer to activities by the ids of the activity seeds. A
 * floor either has goods through its own selection or pictures that each lead somewhere, apart
 * from 71015, which has neither.
 */
import { to, type Link } from '../links.ts'

/** Which of a mall's goods an entry stands for. */
export interface Selection {
  /**
   * No seed fills more than one of these four fields. An empty selection, as on 71018, is still a
   * selection and differs from having none, as on 71015.
   */
  categories?: string[]
  /**
   * An id from the activity seeds. It is a plain string, so the compiler doesn't notice when that
   * activity is gone.
   */
  activity?: string
  marked?: 'isNew' | 'isNearExpiry'
  /**
   * Picked by hand, by catalogue number, as for the seasonal floor 71005.
   */
  goods?: number[]
}

/**
 * Is a link itself instead of holding one: the link's fields lie beside `id` and `picture`.
 */
export interface FloorPicture extends Link {
  id: string
  picture: string
  selection?: Selection
}
export interface FloorSeed {
  /**
   * Not a sign of order: 71021 stands between 71009 and 71010, and 71019 before 71015. Sorting by
   * id would rearrange the page.
   */
  id: string
  /** Kind of floor and its layout. */
  kind: [showType: number, showStyle: number]
  name: string
  /**
   * May contain markup: on 71003 the first words are in bold tags. Showing it as bare text would
   * show the tags.
   */
  about?: string
  /**
   * Set apart from `selection` and not checked against it. 71001 names activity 3041 in both, so
   * both must change together; 71014 shows two categories but leads to activity 3004.
   */
  more?: Link
  selection?: Selection
  /** How many of its goods stand on the floor itself; "more" shows all. */
  most?: number
  /**
   * Floors that have these carry no selection of their own; a picture brings one where its link is
   * the general goods list. Their ids are the floor's with two digits added: 7100201 is the first
   * on 71002.
   */
  pictures?: FloorPicture[]
}

/**
 * Turns a bare name into a path: 'half-new' becomes '/pictures/banner/half-new.svg'. `selection`
 * comes after the spread link, so it has the last word even when it is undefined.
 */
const picture = (id: string, name: string, link: Link, selection?: Selection): FloorPicture => ({
  id,
  picture: `/pictures/banner/${name}.svg`,
  ...link,
  selection,
})

/**
 * The floors of `Home` from the top; a mall leaves out those it has no goods for. The one that pages by itself is the
 * last.
 */
export const floorSeeds: FloorSeed[] = [
  { id: '71001', kind: [3, 1], name: '今日秒杀', more: to.seckill('3041'), selection: { activity: '3041' } },
  {
    id: '71002',
    kind: [1, 1],
    name: '精选专区',
    about: '一站逛遍热门专区',
    pictures: [
      picture('7100201', 'half-new', to.special(1)),
      picture('7100202', 'half-trial', to.special(9)),
      picture('7100203', 'half-chronic', to.goodsList, { categories: ['1102', '1106'] }),
      picture('7100204', 'half-cold', to.goodsList, { categories: ['1201', '1202', '1104'] }),
    ],
  },
  {
    id: '71003',
    kind: [2, 1],
    name: '常用药特价',
    about: '<b>限时直降</b> 门诊常备',
    more: to.activity('3001'),
    selection: { activity: '3001' },
    most: 9,
  },
  {
    id: '71004',
    kind: [6, 3],
    name: '新品速递',
    about: '每周上新',
    more: to.goodsList,
    selection: { marked: 'isNew' },
  },
  {
    id: '71005',
    kind: [4, 1],
    name: '当季热销',
    about: '换季流感用药早备货',
    more: to.special(4),
    selection: { goods: [98, 100, 103, 101, 107, 111, 59, 96, 54] },
  },
  {
    id: '71006',
    kind: [2, 2],
    name: '心脑血管折扣场',
    about: '低至 8 折',
    more: to.activity('3002'),
    selection: { activity: '3002' },
    most: 4,
  },
  {
    id: '71007',
    kind: [1, 2],
    name: '品牌专场',
    about: '厂家直供，正品保障',
    pictures: [
      picture('7100701', 'quarter-1', to.goodsList, { categories: ['1301'] }),
      picture('7100702', 'quarter-2', to.goodsList, { categories: ['1401'] }),
      picture('7100703', 'quarter-3', to.goodsList, { categories: ['1502'] }),
      picture('7100704', 'quarter-4', to.goodsList, { categories: ['1207'] }),
    ],
  },
  {
    id: '71008',
    kind: [4, 2],
    name: '诊所热销',
    about: '同行都在采',
    more: to.special(5),
    selection: { categories: ['1101', '1103', '1105', '1109', '1201'] },
  },
  {
    id: '71009',
    kind: [2, 4],
    name: '基药专区',
    about: '国家基本药物一次配齐',
    more: to.goodsList,
    selection: { categories: ['1101', '1102', '1103', '1106'] },
  },
  {
    id: '71021',
    kind: [1, 2],
    name: '医保与厂家专区',
    pictures: [
      picture('7102101', 'quarter-5', to.special(10)),
      picture('7102102', 'quarter-6', to.special(11)),
      picture('7102103', 'quarter-7', to.special(12)),
      picture('7102104', 'quarter-8', to.special(3)),
    ],
  },
  {
    id: '71010',
    kind: [6, 1],
    name: '皮肤外用',
    about: '夏季皮肤问题常用药',
    more: to.goodsList,
    selection: { categories: ['1108'] },
    most: 6,
  },
  {
    id: '71011',
    kind: [4, 3],
    name: '药店热销',
    about: '复购率高的口碑好货',
    more: to.special(6),
    selection: { categories: ['1202', '1203', '1205', '1207', '1110'] },
  },
  {
    id: '71012',
    kind: [2, 3],
    name: '滋补养生',
    about: '道地药材',
    more: to.goodsList,
    selection: { categories: ['1301', '1207'] },
  },
  {
    id: '71013',
    kind: [6, 2],
    name: '止咳化痰',
    about: '呼吸道用药推荐',
    more: to.goodsList,
    selection: { categories: ['1202'] },
    most: 4,
  },
  {
    id: '71014',
    kind: [6, 4],
    name: '中药饮片',
    about: '精选道地产区',
    more: to.activity('3004'),
    selection: { categories: ['1302', '1303'] },
  },
  {
    id: '71019',
    kind: [2, 1],
    name: '检测仪器',
    about: '门诊与家用',
    more: to.goodsList,
    selection: { categories: ['1401'] },
    most: 6,
  },
  {
    id: '71020',
    kind: [6, 1],
    name: '防护消毒',
    about: '日常耗材整箱更省',
    more: to.goodsList,
    selection: { categories: ['1503', '1501'] },
    most: 6,
  },
  { id: '71015', kind: [9, 1], name: '即时检验', about: '诊所快速检测，10 分钟出结果' },
  { id: '71016', kind: [8, 1], name: '敷料护理', more: to.goodsList, selection: { categories: ['1502'] }, most: 4 },
  { id: '71017', kind: [3, 2], name: '秒杀返场', more: to.seckill('3041'), selection: { activity: '3041' } },
  { id: '71018', kind: [5, 1], name: '为你推荐', about: '根据门店采购习惯推荐', selection: {} },
]

/** An icon of the kit's set, its colours, and where it leads. On the mine page: `showPosition` 2. */
export interface EntrySeed {
  id: string
  name: string
  /**
   * The name of an icon, not a path, unlike the `picture` of a floor.
   */
  icon: string
  link: Link
  /**
   * Left out for the other entries, so a missing value is a case of its own and not a fault in the
   * data.
   */
  showPosition?: 2
}
/**
 * Eight entries without a position, then two for the mine page. 72002 names the seckill activity
 * 3041, as floors 71001 and 71017 and advert 73401 do.
 */
export const navigationSeeds: EntrySeed[] = [
  { id: '72001', name: '新品上市', icon: 'star', link: to.special(1) },
  { id: '72002', name: '今日秒杀', icon: 'bolt', link: to.seckill('3041') },
  { id: '72003', name: '品牌馆', icon: 'medal', link: to.special(2) },
  { id: '72004', name: '超值套餐', icon: 'package', link: to.special(7) },
  { id: '72005', name: '聚划算', icon: 'users', link: to.special(8) },
  { id: '72006', name: '未购进品', icon: 'tag', link: to.screen(11) },
  { id: '72007', name: '签到有礼', icon: 'calendar', link: to.screen(17) },
  { id: '72008', name: '保险服务', icon: 'shield', link: to.screen(9) },
  {
    id: '72009',
    name: '幸运抽奖',
    icon: 'gift',
    link: to.outside(1, '/partner/lucky-draw?from=mine'),
    showPosition: 2,
  },
  { id: '72010', name: '联合用药', icon: 'capsule', link: to.screen(15), showPosition: 2 },
]

/**
 * Adverts by where they stand: 1 and 2 the carousels of `Home`, 3 and 4 pop-ups of `Home` and the goods pages,
 * 5 after a payment, 6 arriving soon, 7 the promotion collection.
 */
export interface AdvertSeed {
  /**
   * Its third digit is the position: 73401 is the first advert at 4. Moving an advert means a new
   * id if that is to stay true.
   */
  id: string
  /**
   * A bare name, where `FloorPicture` holds a whole path. The same one may serve twice, as
   * 'wide-herbs' does at 2 and 5.
   */
  picture: string
  link: Link
  /**
   * Given where the link is the general goods list, which by itself doesn't say which goods are
   * meant: 73101 narrows it to three categories. Adverts that lead to an activity do without.
   */
  selection?: Selection
  again?: true
}
/**
 * Each position has a list, even for one advert, so the carousels and the single places are read
 * alike. A number outside 1 to 7 gives undefined at run time.
 */
export const advertSeeds: Record<number, AdvertSeed[]> = {
  1: [
    { id: '73101', picture: 'top-season', link: to.goodsList, selection: { categories: ['1201', '1202', '1105'] } },
    { id: '73102', picture: 'top-chronic', link: to.activity('3002') },
    { id: '73103', picture: 'top-devices', link: to.goodsList, selection: { categories: ['1401', '1402'] } },
  ],
  2: [
    { id: '73201', picture: 'wide-herbs', link: to.activity('3004') },
    { id: '73202', picture: 'wide-service', link: to.poster('service-1', 'service-2') },
    { id: '73203', picture: 'wide-live', link: to.outside(2, '/partner/live?room=1001') },
  ],
  3: [{ id: '73301', picture: 'popup-welcome', link: to.activity('3001') }],
  4: [{ id: '73401', picture: 'popup-seckill', link: to.seckill('3041'), again: true }],
  5: [{ id: '73501', picture: 'wide-herbs', link: to.activity('3004') }],
  6: [{ id: '73601', picture: 'wide-arriving', link: to.special(1) }],
  7: [{ id: '73701', picture: 'wide-promotion', link: to.activity('3001') }],
}
