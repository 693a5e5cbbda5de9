/*
 * Checks searching, sorting, suggestions, topic lists and adding whole lists to the cart by
 * calling the platform's services directly, without HTTP. `ask` looks a service up by method and
 * path and hands it a made-up call. `find` builds on it for one page of a goods list, and `all`
 * follows the offsets from page to page until the end. Importing `world/index.ts` is needed for
 * its effects alone. Names, ids and counts are those of the platform's own goods, so a change to
 * that data changes what is expected here.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import type { Commodity } from '../src/core/commerce.ts'
import { pullLever } from './control.ts'
import { Coded, findService, Raw } from './services.ts'
import './world/index.ts'

// Tests fill carts, write search histories, send wishes and grow the catalogue, so each one starts
// from a new world. The regimen test, for instance, counts exactly three kinds, which needs a cart
// without the leftovers of the tests before it.
beforeEach(() => pullLever('/platform/reset', {}))

/**
 * The store and the division set these sessions apart; nobody signs in, so token and phone stay
 * blank.
 */
const buyer = (storeId: string, divisionId = '1001') => ({ token: '', phone: '', tourist: false, divisionId, storeId })
type Query = Record<string, string | string[]>

/**
 * Only a GET gets its fields as the query, while the body carries them either way. The result is
 * what the service returns before a server would write it out, so errors arrive as exceptions and
 * a `Raw` answer still has its `body` around it.
 */
function ask<T = any>(method: string, path: string, fields: object = {}, session = buyer('20011')): T {
  const inQuery = method === 'GET'
  const { service } = findService(method, path)!
  return service({ query: inQuery ? (fields as Query) : {}, body: fields, headers: {}, session }) as T
}

/**
 * `offset` is where the next page starts, not where this one started.
 */
interface Lazy {
  datas: Commodity[]
  offset: number
  hasNext: boolean
}
const list = '/query/commodity/tabulation/lazy-loading/infos'
const scope = '/query/commodity/tabulation/lazy-loading/scope/infos'
const find = (query: Query, session = buyer('20011'), path = list) => ask<Lazy>('GET', path, query, session)

/** Every page of a list, as a screen loads them. */
function all(query: Query, session = buyer('20011'), path = list) {
  const pages: Commodity[][] = []
  // `next` starts as true so that the first page is asked for at all; afterwards each answer
  // supplies both the next offset and whether to go on. Nineteen goods take two rounds: offset 0
  // gives ten and leads to 10, which gives nine and ends the loop.
  for (let next = true, offset = 0; next;) {
    const page = find({ ...query, Offset: String(offset), Size: '10' }, session, path)
    pages.push(page.datas)
    ;({ offset, hasNext: next } = page)
  }
  return pages
}

// Each row is a title, a query and the names found, joined by spaces in the order of the list.
// Order and repetition therefore count: a name that stands twice means two goods that share it.
it.each<[string, Query, string]>([
  ['a name', { Keywords: '蒙脱石散' }, '蒙脱石散 蒙脱石散'],
  ['initials', { Keywords: 'amxl' }, '阿莫西林胶囊 阿莫西林胶囊'],
  ['a character that sounds in two ways', { Keywords: 'DSP' }, '复方丹参片 复方丹参片 党参片'],
  ['a name and its maker', { Keywords: '口罩 明湖' }, '一次性医用外科口罩'],
  ['nonsense', { Keywords: '飞机' }, ''],
  [
    'a class of the third level',
    { OperationalClassifyId: '110102' },
    '头孢克肟分散片 头孢克肟分散片 头孢拉定胶囊 注射用头孢曲松钠',
  ],
  ['a class without goods', { OperationalClassifyId: '110106' }, ''],
  ['a category with one', { OperationalClassifyId: '17' }, '护龈牙膏'],
  ['secondary goods', { commodityType: ['5'] }, '医用热敷贴 医用冷敷凝胶 免洗手消毒凝胶'],
  ['own exclusive sales alone', { CanControl: 'false', Uncontrolled: 'false' }, '阿卡波糖片 胃苏颗粒'],
  ['what could be sold exclusively', { IsMyControl: 'false', Uncontrolled: 'false' }, '颈复康颗粒'],
])('finds by %s', (_, query, names) => {
  expect(
    all(query)
      .flat()
      .map(({ name }) => name)
      .join(' '),
  ).toBe(names)
})

it('leads through a long list to its end, each goods once', () => {
  const pages = all({ OperationalClassifyId: '1101', SortField: '1' })
  expect(pages.map(({ length }) => length)).toEqual([10, 9])
  const shown = pages.flat()
  // The two pages hold 19 entries, so 19 different ids prove that no goods moved from one page to
  // the other between the requests.
  expect(new Set(shown.map(({ id }) => id)).size).toBe(19)
  // Without `Size` a page takes ten, so a start at 19 leads to 29. The next line starts right
  // behind the two goods that `amxl` finds, and gets an empty page instead of an error.
  expect(find({ Offset: '19' })).toMatchObject({ offset: 29, hasNext: true })
  expect(find({ Keywords: 'amxl', Offset: '2' })).toMatchObject({ datas: [], hasNext: false })
})

it('sorts by the price that the cards show, and by sales', () => {
  const ids = (query: Query) => find({ OperationalClassifyId: '110101', ...query }).datas.map(({ id }) => id)
  // The first is on offer at 3.9, the third costs 32.
  expect(ids({ SortField: '1' })).toEqual(['500001', '500002', '500019'])
  // `OrderBy: '1'` turns the order round: the goods at 32 come first and those on offer at 3.9
  // last.
  expect(ids({ SortField: '1', OrderBy: '1' })).toEqual(['500019', '500002', '500001'])
  // The two directions are compared with each other, so no sales figures need to be written down
  // here.
  expect(ids({ SortField: '2', OrderBy: '1' })).toEqual(ids({ SortField: '2' }).toReversed())
})

it('scans a code, and filters by what the shop front offers', () => {
  const { datas } = find({ Keywords: '阿莫西林' })
  // The second goods found by name lends its code, and searching for that code must leave this one
  // alone.
  expect(find({ Keywords: datas[1].barCodes }).datas.map(({ id }) => id)).toEqual(['500002'])
  const three = all({ IsPromotion: 'true', HealthCareTypes: '4', BrandIds: '8001' }).flat()
  // `every` is true of an empty list, so the check below would mean nothing if the three filters
  // together found no goods.
  expect(three.length).toBeGreaterThan(0)
  expect(three.every((goods) => goods.brandId === '8001' && goods.healthCareType === 4 && !goods.priceLadder)).toBe(
    true,
  )
  expect(find({ PriceType: '3' }).datas.every(({ priceLadder }) => priceLadder)).toBe(true)
})

it('suggests names and makers, and keeps what each store has searched for', () => {
  // `searchType` chooses what is suggested: `0` names of goods, `1` makers.
  const suggest = (keywords: string, searchType: string) =>
    ask<{ datas: { value: string }[] }>('GET', '/query/commodity/tabulation/lazy-loading/associational-word', {
      keywords,
      searchType,
    }).datas.map(({ value }) => value)
  expect(suggest('bll', '0')).toEqual([])
  expect(suggest('板蓝', '0')).toEqual(['板蓝根颗粒', '板蓝大青片', '板蓝根'])
  expect(suggest('南屿', '1')).toEqual(['南屿生物制药有限公司'])

  const searched = (session = buyer('20022')) =>
    ask<{ searchContent: string }[]>('GET', '/query/commodity/history/history-list', {}, session).map(
      ({ searchContent }) => searchContent,
    )
  // The history of the store is read first and compared with later, so the test doesn't depend on
  // what a new world puts there.
  const before = searched()
  // Three words leave one entry: the empty one isn't kept, and the last is the first again once
  // its spaces are trimmed. The new entry stands before the older ones.
  for (const keyWord of ['创口贴', '', ' 创口贴 '])
    ask('POST', '/usecase/commodity/history/add-history', { keyWord }, buyer('20022'))
  expect(searched()).toEqual(['创口贴', ...before])
  ask('DELETE', '/usecase/commodity/history/del-history', {}, buyer('20022'))
  // Deleting empties the history of the asking store alone; the other store still has its three
  // entries.
  expect([searched(), searched(buyer('20011')).length]).toEqual([[], 3])
})

it.each<[string, Query, number]>([
  ['new goods', { SpecialType: '1', id: '72001' }, 19],
  ['one maker, asked through its group', { SpecialType: '3', ModuleItemIds: '3-8015', Id: '8015' }, 1],
  ['trials', { SpecialType: '9' }, 4],
  ['overall planning', { SpecialType: '10' }, 17],
])('shows the goods of a special topic: %s', (_, query, count) => {
  // Passing `undefined` keeps the default session while the path changes to that of the topics.
  expect(all({ LocalizeType: '9', ...query }, undefined, scope).flat()).toHaveLength(count)
})

it('names the goods of a zone’s groups by what the groups stand for', () => {
  const groups = (KeyWord: string) =>
    ask<{ id: string; itemId: string }[]>('GET', '/query/commodity/specialtopicitems/items-group-list', {
      SpecialType: '3',
      KeyWord,
    })
  const making = groups('牙膏')
  expect(making).toMatchObject([{ itemId: '8015' }])
  // The request carries the `id` of the group, but the answer is filed under its `itemId`, here
  // the maker 8015.
  const goods = ask('GET', '/query/commodity/tabulation/commodities-bymanufacturerids', { ids: making[0].id })
  expect(goods).toMatchObject([{ id: '8015', commoditys: [{ name: '护龈牙膏' }] }])
  expect(groups('').length).toBeGreaterThan(8)
})

it('pages through the hot sellers of a class', () => {
  const hot = (pageIndex: string) =>
    ask<{ data: Commodity[]; pageIndex: number; count: number }>('GET', '/query/commodity/hot-commodity/customertype', {
      customerType: '1',
      classId: '12',
      pageSize: '10',
      pageIndex,
    })
  const [first, last] = [hot('1'), hot('4')]
  // The `pageIndex` of an answer is the page to ask for next: 1 gives 2, and 4 gives 5 although 40
  // goods fill just four pages of ten.
  expect([first.data.length, first.pageIndex, last.data.length, last.pageIndex, last.count]).toEqual([10, 2, 10, 5, 40])
})

describe('adding a whole list', () => {
  const addBought = (session = buyer('20011')) =>
    ask<Coded>('POST', '/usecase/order/customer-shoppingcart/one-click-add-on', {}, session)
  // Counts kinds of goods, not pieces.
  const kinds = (session = buyer('20011')) =>
    ask<{ productCount: number }>('GET', '/query/order/shopping-cart/total', {}, session).productCount

  it('says what stayed behind, and adds nothing twice', () => {
    expect(addBought()).toMatchObject({ code: 10001, data: true })
    const count = kinds()
    expect(count).toBeGreaterThan(8)
    // The elements of the array are evaluated from left to right, so `kinds()` sees the cart after
    // the second attempt. Code 10001 came with `data: true` when something was added; 10002 comes
    // with null and an unchanged count.
    expect([addBought(), kinds()]).toMatchObject([{ code: 10002, data: null }, count])
    expect(addBought(buyer('20081'))).toMatchObject({ code: 200, data: null })
  })

  it('adds nothing to a cart without room for it', () => {
    // The lever fills the first store of the account, which has to be the store 20011 of the
    // default session. More than eight kinds would be added, as the test above shows, and the
    // count staying at 448 proves that none are squeezed in.
    pullLever('/platform/cart', { phone: '13800000001', kinds: 448 })
    expect([addBought(), kinds()]).toMatchObject([{ code: 10003 }, 448])
  })

  it('brings a regimen into the cart at once', () => {
    const path = '/usecase/order/customer-shoppingcart/diseasedrugcombo-one-click-add-on'
    expect(ask('POST', path, { diseaseDrugComboId: '8302' })).toMatchObject({ code: 200, data: true })
    expect(kinds()).toBe(3)
    // An unknown regimen is refused by an exception, not by a code in the answer.
    expect(() => ask('POST', path, { diseaseDrugComboId: '1' })).toThrow('暂无')
  })
})

it('takes a wish once, and only a whole one', () => {
  const wish = { Name: '桑菊饮颗粒', Specification: '11g*10袋', SupplyPrice: '9.80', MonthlySales: '30', ImgList: [] }
  const send = (body: object) => ask<Raw>('PUT', '/api_goods/GoodsSku/addNewCollection', body).body
  // A price of zero is refused and leaves no trace: the same wish with a real price is still
  // accepted on the next line, and only its repetition counts as a duplicate.
  expect(send({ ...wish, SupplyPrice: '0' })).toMatchObject({ IsSuccess: false })
  expect(send(wish)).toMatchObject({ IsSuccess: true, Data: true })
  expect(send(wish)).toMatchObject({ IsSuccess: false, Msg: '该药品您已提交过，请勿重复提交' })
})

it('answers as fast over twenty thousand goods', () => {
  pullLever('/platform/grow', { goods: 20_000 })
  const questions: [Query, string?][] = [
    [{ Keywords: '胶囊 青禾' }],
    [{ Keywords: 'amxl', SortField: '1' }],
    [{ SortField: '1', OrderBy: '1' }],
    [{ OperationalClassifyId: '11', IsPromotion: 'true', HealthCareTypes: '5' }],
    [{ LocalizeType: '20' }, scope],
  ]
  for (const [query, path] of questions) {
    // In time of the processor: what else the machine does is not the platform's fault.
    const times = Array.from({ length: 15 }, () => {
      // `cpuUsage` counts in microseconds, hence the division by 1000 to get milliseconds. Given
      // the earlier reading, it returns the difference since then.
      const begun = process.cpuUsage()
      find(query, undefined, path)
      return process.cpuUsage(begun).user / 1000
    })
    // The fastest of fifteen runs is judged, so a slow first run or a pause for garbage collection
    // doesn't fail the test. The query serves as the message, to tell which question was slow.
    expect(Math.min(...times), JSON.stringify(query)).toBeLessThan(100)
  }
  // Proves that the catalogue really grew: the same initials found two goods before.
  expect(all({ Keywords: 'amxl' }).flat().length).toBeGreaterThan(150)
})
