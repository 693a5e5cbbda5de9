/*
 * Checks the pure functions behind the product page: which offers remain and in which order, the
 * stock shown, the time limits, the tags and the specification rows. Sample builders supply a
 * complete record, and each case overrides just the fields that it is about. Dates are passed in,
 * so no result depends on the day of the run.
 */
import type { ActivityRecord, Commodity, ControlInfo } from '@/core/commerce'
import { activity, goods } from '@/remotes/goodsItem/buying/samples'
import { countdownEnd } from '@/remotes/goodsItem/pictures/countdown'
import { expect, it } from 'vitest'
import { displayedStock, exclusiveSaleNote, offersOf } from './detail'
import { goodsTags, specificationRows } from './goodsFacts'

const ladder = [{ count: 10, price: 5 }]
/**
 * The spread comes first, so an activityInfo in `more` is replaced by the one given here.
 */
const forNew = (more: Partial<ActivityRecord> = {}) => activity({ ...more, activityInfo: { activityMarketingType: 2 } })
/**
 * The type stands both on the record and in its activityInfo, so both are set alike.
 */
const trial = activity({ activityType: 9, activityInfo: { activityType: 9 } })

it.each<[what: string, offers: ActivityRecord[], record: Partial<Commodity>, ladderHolds: boolean, shown: string[]]>([
  ['an ordinary activity sets the ladder aside', [activity()], {}, false, ['a']],
  ['one for new goods gives way to it', [forNew(), activity({ id: 'b' })], { isNotPurchased: true }, true, []],
  ["what the store has bought can't be tried", [trial], {}, true, []],
  [
    "in the goods' own order, unlisted ones first",
    [activity({ id: 'x' }), activity({ id: 'y' }), activity({ id: 'z' })],
    { activityInfo: { activityIds: ['y', 'x'] } },
    false,
    ['z', 'y', 'x'],
  ],
])('offers: %s', (_what, offers, record, ladderHolds, shown) => {
  // The ladder is passed beside the goods, as the detail answer carries it. Whether it survives is
  // up to the activities: offersOf returns either the ladder or null in its place.
  const { ladder: kept, activities } = offersOf({ commodityInfomation: goods(record), priceLadder: ladder }, offers)
  // In the last case z isn't among the goods' ids, so its index is -1 and it comes before y at 0
  // and x at 1.
  expect([!!kept, activities.map(({ sortId }) => sortId)]).toEqual([ladderHolds, shown])
})

it("counts the stock of activities with the goods' own", () => {
  const stock = (own: number, ofActivity: number, all?: number) =>
    displayedStock(goods({ stock: own }), {
      activities: [activity({ activityStock: ofActivity })],
      allCommodityStock: all,
    })
  // The total counts only if the goods or an activity has stock: 5 and 0 with a total of 30 give
  // 30, but 0 and 0 give 0 despite it. Without a total the goods' own stock is shown, hence the
  // last 0.
  expect([stock(5, 0), stock(5, 0, 30), stock(0, 3, 30), stock(0, 0, 30), stock(0, 3)]).toEqual([5, 30, 30, 0, 0])
})

it('shows a count-down strictly inside its time', () => {
  const { activityInfo } = activity({
    activityInfo: {
      isDisplayCountdown: true,
      countdownStartTime: '2024-05-01 00:00:00',
      countdownEndTime: '2024-05-03 00:00:00',
      endTime: '2024-07-01 00:00:00',
    },
  })
  // A date with a time but no zone is read as local time, so the cases hold in any time zone only
  // if the start and end are read that way too.
  const at = (time: string) => !!countdownEnd(activityInfo, new Date(`${time}`).valueOf())
  // Both ends are excluded: the very second of the start shows nothing yet, and that of the end
  // nothing any more.
  expect([at('2024-05-01T00:00:00'), at('2024-05-01T00:00:01'), at('2024-05-03T00:00:00')]).toEqual([
    false,
    true,
    false,
  ])
})

it.each<[today: string, text: string | undefined, isUrgent?: boolean]>([
  ['2024-05-01', '距专销释放还剩：9天', false],
  ['2024-05-10', '距专销释放还剩：0天', true],
  ['2024-05-12', '已过释放期：3天后将失去专销权', true],
  ['2024-05-16', undefined],
])('says on %s how long the exclusive sale lasts', (today, text, isUrgent) => {
  // Up to the release day the days to it are counted, and 3 or fewer are urgent: 9 on the 1st are
  // not, 0 on the 10th are. After it the days to the loss count, 3 on the 12th; from the 16th
  // there is no note.
  const controlInfo: ControlInfo = {
    isControl: true,
    releaseTime: '2024-05-10',
    loseTime: '2024-05-15',
    expirationDays: 3,
  }
  // Without a text the expected value is undefined itself, not an object with an undefined text.
  expect(exclusiveSaleNote({ commodityInfomation: goods(), controlInfo }, today)).toEqual(text && { text, isUrgent })
  // Goods that are sold out get no note on any of these days.
  expect(exclusiveSaleNote({ commodityInfomation: goods({ isSoldOut: true }), controlInfo }, today)).toBeUndefined()
})

it('tags the goods by what it is under and belongs to', () => {
  const tags = (record: Partial<Commodity>, offer?: ActivityRecord, showsLimit = false) =>
    goodsTags(goods(record), offer, false, showsLimit).map(({ text }) => text)
  // An empty unit falls back to 盒.
  expect(tags({ maxNumber: 10, unit: '' }, undefined, true)).toEqual(['限购10盒'])
  // The activity's limit of 5 goes before the goods' 10, and the tags keep the order of the table
  // in goodsTags.
  expect(tags({ maxNumber: 10, healthCareType: 4, countryCode: 'X' }, activity({ maxNumber: 5 }), true)).toEqual([
    '限购5盒',
    '特价',
    '乙类',
    '国家码',
  ])
  expect(tags({ healthCareType: 1 }, forNew())).toEqual(['未购进品特价'])
  expect(tags({ priceLadder: ladder, isMedicalBaseDrug: true })).toEqual(['阶梯', '基药'])
})

it('lists the specifications, and lets codes be copied', () => {
  const rows = specificationRows(
    goods({
      manufactureTime: '2024-05-01 00:00:00',
      medicalInsuranceCode: '/',
      approvalNumber: 'H1',
      healthCareType: 0,
      businessScope: ['甲', '乙'],
    }),
    false,
  )
  const row = (name: string) => rows.find(({ label }) => label === name)
  // A health care type of 0 still has a row, though it gets no tag. The last two rows are left out
  // altogether: one by the false argument, the other for want of a country code.
  expect([
    row('生产日期')?.value,
    row('医保类型')?.value,
    row('经营范围')?.value,
    row('中包装数量'),
    row('国家码'),
  ]).toEqual(['2024-05-01', '非医保', '甲,乙', undefined, undefined])
  // A slash stands for an unknown value: its row stays, but empty and without a way to copy it.
  expect([row('批准文号')?.canCopy, row('医保代码')]).toEqual([true, { label: '医保代码', value: '', canCopy: false }])
})
