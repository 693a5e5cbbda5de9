import assert from 'node:assert/strict'
import type { Page } from 'playwright-core'
import type { Faults } from '../../platform/faults.ts'
import {
  ask,
  faults,
  lever,
  onScreen,
  openApp,
  putInCart,
  screen,
  signIn,
  tap,
  type CartContents,
  type Journeys,
} from '../app.ts'
import { onTwoPhones } from '../browser.ts'
import { amountAfter, answer, luck, press, tapHastily, whatComes, type Luck } from '../buyer.ts'

/**
 * Fifty times from the cart to the paid order, on the worst of lines and by an impatient buyer. What is bought, chosen
 * and tapped follows from the seed: `SEED=7 npm test -- "purchases 11"` makes the same ones again.
 */
const SEED = Number(process.env.SEED) || 1
const [PURCHASES, EACH] = [50, 5]

const chooseMall = async (page: Page, name: string) => {
  await onScreen(page, 'Platform')
  await tap(page, name)
  await tap(page, '确认')
}

interface Situation {
  like: string
  enter: (page: Page) => Promise<void>
  goods: CartContents
  isBranch?: boolean
}
const medicines: CartContents = [
  [1, 24, '3001'],
  [2, 30, '3011'],
  [3, 20],
  [6, 12, '3001'],
  [10, 16, '3011'],
  [25, 6, '3002'],
  [57, 10, '3001'],
  [61, 30],
  [64, 8, '3003'],
  [77, 20, '3012'],
  [97, 12, '3021'],
  [99, 25, '3022'],
  [141, 14, '3001'],
  [191, 10, '3014'],
  [213, 12, '3041'],
]
const situations: Situation[] = [
  { like: '13800000001', enter: async () => {}, goods: [...medicines, [176, 2, '3061']] },
  // A branch in a mall where deductions go together; its papers are still awaited.
  { like: '13800000002', enter: (page) => chooseMall(page, '基层诊疗馆'), goods: medicines, isBranch: true },
  // A customer with an agreed discount, in a mall with other pay programs and without invoices.
  {
    like: '13800000007',
    async enter(page) {
      await tap(page, '我是客户')
      await press(page, '确定')
      await chooseMall(page, '康护器械馆')
    },
    goods: [
      [176, 2, '3061'],
      [177, 3, '3061'],
      [191, 12, '3014'],
      [200, 30, '3013'],
      [205, 8, '3013'],
      [207, 14, '3001'],
      [213, 24, '3041'],
    ],
  },
]

interface Order {
  id: string
  orderStatusName: string
  fee: Record<'actualAmount' | 'payableFreight' | 'allDiscountAmount', number>
  productList: { commodityId: string; buyCount: number; isGift: boolean }[]
}
const orderIds = async (page: Page) =>
  (await ask<{ id: string }[]>(page, '/query/order/orderapp/order-app-list?pageIndex=1&pageSize=100&orderState=0')).map(
    ({ id }) => id,
  )
const orderOf = (page: Page, id: string) => ask<Order>(page, `/query/order/orderapp/order-app-detail?orderId=${id}`)
const paymentsOf = async (page: Page, id: string) =>
  (await ask<{ amount: number }[]>(page, `/query/pay/order-pay-recored?orderId=${id}`)).map(({ amount }) => amount)

type Counts = Record<string, number>
const countsOf = (lines: { commodityId: string; buyCount: number }[]) =>
  lines.reduce<Counts>(
    (counts, { commodityId, buyCount }) => ({ ...counts, [commodityId]: (counts[commodityId] ?? 0) + buyCount }),
    {},
  )
const inCart = async (page: Page) => countsOf(await ask(page, '/query/order/shopping-cart/simpleinfo'))

/** What the buyer answers to the questions on the way; any other is one too many. */
const answers: [RegExp, string][] = [
  [/暂不开票/, '去支付'],
  [/继续结算/, '继续结算'],
  [/未收到下单结果/, '知道了'],
  [/选择开票单位后/, '确定'],
]
const [LOST, UNITS, STACKING] = ['未收到下单结果', '选择开票单位后', '不能与其他优惠类型叠加']

function answerTo(question: string) {
  const known = answers.find(([words]) => words.test(question))
  assert.ok(known, `asked: ${question}`)
  return known[1]
}

async function reply(page: Page, question: string, from: string, { happens }: Luck) {
  if (question.includes(UNITS))
    await page.locator('.qiv-sheet').getByRole('button', { name: '成都成华百苓综合门诊部' }).tap()
  if (!question.includes(LOST) || happens(0.7)) return answer(page, question, answerTo(question))
  await answer(page, question, '查看订单')
  await onScreen(page, 'MyOrder')
  await tap(page, screen(page, 'MyOrder').getByLabel('返回'))
  await onScreen(page, from)
}

/** Taps until another screen stands there. Whatever a tap doesn't do, the buyer is told. */
async function tapThrough(page: Page, by: Luck, from: string, name: RegExp, before = async (_heard: string) => {}) {
  const button = screen(page, from).getByRole('button', { name })
  const heard: string[] = []
  for (let tries = 0; tries < 15; tries++) {
    await before(heard.at(-1) ?? '')
    await tapHastily(page, button, by.between(1, 3))
    for (let isOver = false; !isOver;) {
      const { top, question, said } = await whatComes(page, from)
      heard.push(question || said || top)
      if (top !== from) return top
      assert.ok(question || said, `nothing came of tapping ${name} (${heard.join(' | ')})`)
      if (question) await reply(page, question, from, by)
      isOver = !question || question.includes(LOST) || question.includes(UNITS)
    }
  }
  throw new Error(`no way on from ${from}: ${heard.join(' | ')}`)
}

// --- the cart ---

interface CartRow {
  id: string
  name: string
  specifications: string
  unit: string
  isWanted: boolean
}

/** Settles what is wanted of the cart; the rest stays there. */
async function settle(page: Page, by: Luck, rows: CartRow[]) {
  await page.evaluate(() => void window.shell._go('Cart'))
  await onScreen(page, 'Cart')
  await screen(page, 'Cart').getByText(`购物车(${rows.length})`).waitFor()
  for (const { name, specifications, unit, isWanted } of rows) {
    const tick = screen(page, 'Cart')
      .locator('article', { hasText: name })
      .filter({ hasText: `${specifications}/${unit}` })
      .getByRole('checkbox')
    if ((await tick.getAttribute('aria-checked')) !== String(isWanted)) await tick.tap()
  }
  assert.equal(await tapThrough(page, by, 'Cart', /^结算/), 'NewConfirmOrder')
}

// --- the confirm page ---

/** Opens a row's chooser, with the question before it if there is one. */
async function open(page: Page, name: string, inside: string) {
  await tap(page, screen(page, 'NewConfirmOrder').getByRole('button', { name: new RegExp(`^${name}( |$)`) }))
  const chooser = page
    .locator('.qiv-sheet, .van-dialog, .qiv-dialog')
    .filter({ hasText: inside })
    .locator('visible=true')
  await chooser.or(page.getByText(STACKING).locator('visible=true')).first().waitFor()
  if (!(await chooser.isVisible())) {
    await press(page, '确定')
    await chooser.waitFor()
  }
  return chooser
}

/** By the row that a choice begins with: an order doesn't offer all of them. */
const choices: Record<string, (page: Page, by: Luck) => Promise<void>> = {
  async 优惠券(page, { between }) {
    const sheet = await open(page, '优惠券', '我的优惠券')
    const tickets = sheet.getByRole('checkbox')
    const count = await tickets.count()
    if (count) await tickets.nth(between(0, count - 1)).tap()
    await press(sheet, '确定')
  },
  async 优惠口令(page, { pick }) {
    const dialog = await open(page, '优惠口令', '请输入优惠口令')
    await dialog.getByRole('textbox').fill(pick(['早安诊所', '早安诊所', '秋收', '没有']))
    await press(dialog, '确定')
  },
  async 余额抵扣(page, { pick }) {
    const sheet = await open(page, '余额抵扣', '当前余额')
    await sheet.getByRole('radio', { name: pick(['不使用', '余额抵扣', '余额抵扣']) }).tap()
    await press(sheet, '确定')
  },
  async 返利金抵扣(page, { pick }) {
    const sheet = await open(page, '返利金抵扣', '不使用')
    await sheet.getByRole('radio', { name: pick(['不使用', '订单返利金抵扣']) }).tap({ force: true })
    await press(sheet, '确定')
  },
  切换收货信息: (page) => tap(page, screen(page, 'NewConfirmOrder').getByText('切换收货信息').first()),
}

/** A promotion manager vouches for the order: from then on its deductions stay. */
async function vouch(page: Page) {
  const confirm = screen(page, 'NewConfirmOrder')
  await confirm.getByPlaceholder('请输入担保码').fill('DB2026')
  await tap(page, '我已同意')
  await press(confirm, '确认担保')
}

/** What the confirm page says once it no longer works the order out. */
async function amounts(page: Page) {
  const confirm = screen(page, 'NewConfirmOrder')
  await confirm.locator('.van-button--loading').waitFor({ state: 'detached' })
  const rows = await confirm.locator('dl > div').allInnerTexts()
  const amount = (label: string) => Number(rows.find((row) => row.startsWith(label))?.replace(/^.*￥/s, '') ?? 0)
  return {
    total: await amountAfter(page, 'NewConfirmOrder', '应付金额：'),
    off: amount('优惠小计'),
    freight: amount('运费'),
  }
}

// --- paying ---

/** What the buyer does in the pay program, says in the app after it, and sees then. */
const payments = {
  paid: ['确认支付', '已支付', 'PaySuccess'],
  failed: ['模拟支付失败', '已支付', 'PayFail'],
  cancelled: ['取消支付', '未支付', 'SelectPay'],
  givenUp: ['模拟支付失败', '未支付', 'SelectPay'],
  /** The money takes its time. */
  late: ['取消支付', '已支付', 'PaySuccess'],
  /** The buyer is wrong about it, and pays again. */
  denied: ['确认支付', '未支付', 'SelectPay'],
} as const
type Way = keyof typeof payments

/** Taps until the pay program lies in front, or the app says as expected why it doesn't. */
async function launch(page: Page, by: Luck, recover: () => Promise<unknown>, isExpected = (_said: string) => false) {
  const method = page.getByRole('radio', { name: by.pick(['支付宝支付', '微信支付']) })
  if (!(await method.isVisible())) await tap(page, '更多支付方式')
  await method.tap()
  for (let tries = 0; tries < 10; tries++) {
    await tapHastily(page, screen(page, 'SelectPay').getByRole('button', { name: '立即支付' }), by.between(1, 3))
    const { said, isElsewhere } = await whatComes(page, 'SelectPay')
    if (isElsewhere || isExpected(said)) return isElsewhere
    assert.ok(said, 'nothing came of paying')
    await recover()
  }
  throw new Error('the pay program never opened')
}

/** In the pay program, or on a payment's own page. */
async function payThere(page: Page, action: string) {
  const isPage = await page.locator('.phone-app-page iframe').isVisible()
  const program = isPage ? page.frameLocator('.phone-app-page iframe') : page
  if (action !== '取消支付') {
    await press(program, action)
    await program.getByText(/^支付(成功|失败)$/).waitFor()
  }
  await press(page, isPage ? '关闭' : action === '取消支付' ? action : '返回商家')
}

async function pay(page: Page, by: Luck, way: Way, paySign: string, recover: () => Promise<unknown>) {
  const [there, here, next] = payments[way]
  await launch(page, by, recover)
  await payThere(page, there)
  await press(page, here)
  if (way === 'late') {
    await page.waitForTimeout(by.between(0, 1500))
    await lever(page, 'pay', { paySign, channel: 'aliPay', outcome: 'paid' })
  }
  if (next !== 'SelectPay') await onScreen(page, next)
}

// --- from the cart to the paid order ---

/** Makes the line bad, in its own way at each call. */
type Worsen = (more?: Faults) => Promise<unknown>

/**
 * A write that fails in one way or another. A browser sends what was cut once more by itself, so nothing less than
 * always would do.
 */
const cut = ({ pick }: Luck) => pick<Faults>([{}, {}, { drop: 1 }, { dropAnswer: 1 }, { dropAnswer: 1 }, { error: 1 }])

/** On the confirm page: chooses, and taps until the order is made. Gives what the page said that it costs. */
async function order(page: Page, by: Luck, isBranch: boolean, worsen: Worsen) {
  const { between, happens, some } = by
  if (isBranch) {
    // When the units can't be had, the buyer is asked later on.
    const { question } = await page
      .getByText(UNITS)
      .waitFor({ timeout: 4000 })
      .then(
        () => whatComes(page, 'NewConfirmOrder'),
        () => ({ question: '' }),
      )
    if (question) await reply(page, question, 'NewConfirmOrder', by)
  }
  const offered = await screen(page, 'NewConfirmOrder').innerText()
  for (const name of some(
    Object.keys(choices).filter((one) => offered.includes(one)),
    between(0, 2),
  ))
    await choices[name](page, by)
  await worsen({ path: 'order/submit', ...cut(by) })
  if (offered.includes('申请担保') && happens(0.6)) await vouch(page)

  let shown = { total: 0, off: 0, freight: 0 }
  const next = await tapThrough(page, by, 'NewConfirmOrder', /^(去支付|立即下单)$/, async (heard) => {
    if (heard.includes('收货信息加载失败')) await tap(page, page.getByText('点击重试'))
    if (heard.includes(LOST)) {
      await worsen({ path: 'query/order', drop: 0.3 })
      // The order may have been made already, and then it stays as it is.
      if (happens(0.5) && !(await page.getByText('取消担保').isVisible())) await choices.优惠券(page, by)
    }
    shown = await amounts(page)
  })
  assert.equal(next, shown.total ? 'SelectPay' : 'PaySuccess')
  return shown
}

async function payFor(page: Page, by: Luck, id: string, worsen: Worsen) {
  const { paySign } = await ask<{ paySign: string }>(page, `/query/pay/order/info?orderId=${id}`)
  const recover = () => worsen({ path: by.pick(['usecase/pay', 'check-success']), drop: 0.3 })
  for (const way of by.pick<Way[]>([
    ['paid'],
    ['late'],
    ['denied'],
    ['failed', 'paid'],
    ['cancelled', 'late'],
    ['givenUp', 'paid'],
  ])) {
    await onScreen(page, 'SelectPay')
    await worsen({ path: 'usecase/pay', ...cut(by) })
    await pay(page, by, way, paySign, recover)
    if (way === 'failed') await tap(page, '重新支付')
    if (way === 'denied') assert.equal(await launch(page, by, recover, (said) => said.includes('支付完成')), false)
  }
}

async function purchase(
  page: Page,
  phone: string,
  { goods, isBranch = false }: Pick<Situation, 'goods' | 'isBranch'>,
  by: Luck,
) {
  const { between, some } = by
  const worsen: Worsen = (more) => faults(page, { phone, delay: between(0, 60), jitter: between(50, 300), ...more })
  const recover = () => faults(page, { phone })

  const known = new Set(await orderIds(page))
  await putInCart(page, some(goods, between(2, 4)))
  const { commodityList } = await ask<{ commodityList: CartRow[] }>(page, '/query/order/shopping-cart/info-v27-0')
  const held = await inCart(page)
  const stays = new Set(some(Object.keys(held), between(0, 1)))
  const [bought, left] = [false, true].map((isLeft) =>
    Object.fromEntries(Object.entries(held).filter(([id]) => stays.has(id) === isLeft)),
  )

  await worsen({ drop: 0.15 })
  await settle(
    page,
    by,
    commodityList.map((row) => ({ ...row, isWanted: !stays.has(row.id) })),
  )
  const shown = await order(page, by, isBranch, worsen)
  await recover()
  const [id, ...others] = (await orderIds(page)).filter((one) => !known.has(one))
  const { fee, productList } = await orderOf(page, id)
  assert.deepEqual(others, [])
  assert.deepEqual({ total: fee.actualAmount, off: fee.allDiscountAmount, freight: fee.payableFreight }, shown)
  assert.deepEqual(countsOf(productList.filter(({ isGift }) => !isGift)), bought)
  assert.deepEqual(await inCart(page), left)

  if (shown.total) await payFor(page, by, id, worsen)
  await recover()
  if (isBranch && shown.total && (await page.evaluate(() => window.shell.$APP.topName())) === 'PaySuccess') {
    await page.getByText('首营资料提醒').waitFor()
    await press(page, '取消')
  }
  assert.deepEqual(
    [(await orderOf(page, id)).orderStatusName, await paymentsOf(page, id)],
    ['待发货', shown.total ? [shown.total] : []],
  )
}

/** One phone's purchases, each beginning where the last one ended. */
async function shop(page: Page, base: string, { like, enter, ...situation }: Situation, numbers: number[]) {
  await openApp(page, base)
  const { phone } = await lever<{ phone: string }>(page, 'account', { like })
  await signIn(page, phone)
  await enter(page)
  await onScreen(page, 'Home')
  for (const number of numbers) {
    try {
      await purchase(page, phone, situation, luck(SEED * 1000 + number))
    } catch (problem) {
      throw new Error(`purchase ${number} with SEED=${SEED}: ${(problem as Error).stack}`)
    }
  }
}

async function shopTwice(page: Page, base: string, first: number) {
  const numbers = Array.from({ length: EACH }, (_, index) => first + index)
  await onTwoPhones(page, [0, 1], (phone, part) =>
    shop(
      phone,
      base,
      situations[(first + part) % situations.length],
      numbers.filter((number) => (number - first) % 2 === part),
    ),
  )
}

export const journeys: Journeys = Object.fromEntries(
  Array.from({ length: PURCHASES / EACH }, (_, group) => {
    const first = group * EACH + 1
    return [
      `purchases ${first} to ${first + EACH - 1}: every tap ends in one order or in words`,
      (page, base) => shopTwice(page, base, first),
    ]
  }),
)
