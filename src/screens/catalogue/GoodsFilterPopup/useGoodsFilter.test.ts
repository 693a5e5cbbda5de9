/*
 * Drives the filter as a buyer would: opens it with a query, taps chips by their text and compares
 * what `confirm` and `reset` hand back. The brands come from a mocked request whose answer each
 * test can exchange, while the rest of the request module stays real. Every test begins with a new
 * filter, one known brand and a buyer who isn't a member.
 */
import { $store } from '@/core/store'
import { beforeEach, expect, it, vi } from 'vitest'
import { queryOf } from '../goodsQuery'
import { useGoodsFilter } from './useGoodsFilter'

/**
 * `vi.mock` is moved above the other statements, so what its factory uses has to be hoisted as
 * well.
 */
const brands = vi.hoisted(() => ({ answer: {} as unknown }))
vi.mock('@/core/request', async (real) => ({ ...(await real<object>()), readAtOnce: async () => brands.answer }))

let filter: ReturnType<typeof useGoodsFilter>
/**
 * The `!` is for the types alone: a chip that isn't offered comes back as undefined, which one
 * test relies on.
 */
const chip = (text: string) => filter.sections.value.flatMap(({ chips }) => chips).find((one) => one.text === text)!
const chosen = () => filter.sections.value.flatMap(({ chips }) => chips.flatMap(({ isOn, text }) => (isOn ? text : [])))
/**
 * Each chip is looked up just before its tap, since a tap makes the sections be built anew.
 */
const tap = (...texts: string[]) => texts.forEach((text) => chip(text).tap())
async function open(...about: Parameters<typeof filter.open>) {
  filter.open(...about)
  // One microtask is enough: the mocked answer is there already, and the code waiting for it was
  // queued first.
  await Promise.resolve()
}

beforeEach(() => {
  filter = useGoodsFilter()
  brands.answer = { success: true, data: [{ id: '8001', brandName: '青禾' }] }
  $store._setControlGroupMan(false)
})

it('hands the list its own question back with what has been chosen, which is chosen again next time', async () => {
  await open(queryOf({ keyword: '片' }))
  // Two insured kinds add up, 1 + 4 = 5, whereas the second price kind replaces the first. The
  // last chip is on from the start, so its tap turns it off.
  tap('非医保', '乙类', '统筹', '活动价商品', '阶梯价商品', '青禾', '副品', '仅看营业范围内商品')
  const query = { ...queryOf(), ...filter.confirm() }
  expect(query).toMatchObject({
    Keywords: '片',
    HealthCareTypes: 5,
    isMedicalOverallPlanning: true,
    PriceType: '3',
    BrandIds: ['8001'],
    commodityType: [5],
    IsInBusinessScope: false,
    reset: false,
  })
  filter.reset()
  await open(query)
  expect(chosen()).toEqual(['青禾', '非医保', '乙类', '统筹', '副品', '阶梯价商品'])
  tap('阶梯价商品', '统筹', '非医保', '乙类')
  expect(filter.confirm()).toMatchObject({ PriceType: '', isMedicalOverallPlanning: '', HealthCareTypes: '' })
})

it('puts the filters back, but neither the word nor the category', async () => {
  await open({ ...queryOf({ keyword: '片', IsInBusinessScope: false }), OperationalClassifyId: '11' })
  tap('货源充足', '商品')
  // `Keywords` and the category aren't among the fields that a reset writes, so they survive it.
  expect(filter.reset()).toMatchObject({
    Keywords: '片',
    OperationalClassifyId: '11',
    InventoryIsEnough: '',
    commodityType: [],
    IsInBusinessScope: true,
    IsMyControl: true,
    reset: true,
  })
})

it('offers the states of exclusive sale to members only, and keeps what they turn off', async () => {
  await open(queryOf())
  expect(chip('我的专销')).toBeUndefined()
  $store._setControlGroupMan(true)
  await open(queryOf({}, true))
  tap('我的专销')
  // Turned off, the field is sent as false and not left out.
  const { IsMyControl, CanControl } = filter.confirm()
  expect([IsMyControl, CanControl]).toEqual([false, true])
})

it('forgets brands that the category lacks, and no others while they can’t be loaded', async () => {
  const query = queryOf({ BrandIds: ['8001', '8002'] })
  brands.answer = { success: false }
  await open(query)
  expect(filter.confirm().BrandIds).toEqual(['8001', '8002'])
  // Now the answer is a success without 8002, which therefore goes from the choice.
  brands.answer = { success: true, data: [{ id: '8001', brandName: '青禾' }] }
  await open(query)
  expect(filter.confirm().BrandIds).toEqual(['8001'])
})

it('keeps the choice of a tab whose list has no filters of its own', async () => {
  await open({ OperationalClassifyId: '11' }, true)
  tap('货源充足')
  // With `keepsOwn` the query serves to load the brands and never enters the draft.
  await open({ OperationalClassifyId: '12' }, true)
  expect(chosen()).toEqual(['货源充足', '仅看营业范围内商品'])
  expect(filter.confirm()).not.toHaveProperty('OperationalClassifyId')
})
