import { parseDate } from './dates'
import { PackageGiftType, ReducationType } from './enums/goods'
import { $lang } from './lang'
import { add, div, fixed, mul, round, sub } from './money'

type Price = number | undefined | null

/** Integer and decimal part as they are: 12.5 gives 12 and 5, 12 gives 12 and 00. */
export function _getPriceArray(price: Price): [string, string] {
  if (!price) return ['0', '0']
  const [whole, rest = '00'] = String(price).split('.')
  return [whole, rest]
}

const sign = () => $lang.Basic.Price
const main = (price: Price, style = '') => {
  const text = price ? _getPriceArray(price).join('.') : '0.00'
  return `<span class="goods-activity-price"><span>${sign()}</span><span class="price"${style}>${text}</span></span>`
}
const struck = (price: Price) =>
  `<s><span class="goods-original-price"><span>${sign()}</span>${fixed(price)}</span></s>`
const otherMain = (price: Price, gap = ' ') => {
  const [whole, rest] = price ? _getPriceArray(price) : ['0', '00']
  return `<span class="goods-activity-price-other"><span>${sign()}${gap}</span>${whole}<span>.${rest}</span></span>`
}
const otherStruck = (price: Price) =>
  `<s><span class="goods-original-price-other"><span>${$lang.Goods.Price}${sign()} </span>${fixed(price)}</span></s>`

/** Which price is shown, and which one struck through beside it. */
function choose(offer: Price, regular: Price, regularOnly?: boolean): { shown: Price; struck?: Price } {
  if (regular && (!offer || offer >= regular || regularOnly)) return { shown: regular }
  return { shown: offer, struck: regular }
}

export function _showProductPrice(offer?: Price, regular?: Price, regularOnly?: boolean) {
  const price = choose(offer, regular, regularOnly)
  return main(price.shown) + (price.struck ? struck(price.struck) : '')
}

export function _showOtherProductPrice(offer?: Price, regular?: Price, regularOnly?: boolean) {
  const price = choose(offer, regular, regularOnly)
  return price.struck ? otherMain(price.shown, '') + otherStruck(price.struck) : otherMain(price.shown)
}

export function _newShowProductPrice(offer?: Price, regular?: Price, regularOnly?: boolean) {
  const price = choose(offer, regular, regularOnly)
  const text = `${sign()}${price.shown || '0.00'}`
  return price.struck ? `${text}${$lang.Goods.Price}${sign()}${fixed(price.struck)}` : text
}

/** The second price is the one to pay, the first the one struck through; one alone, or `single`, stands large. */
export function _showProductPrice2(first?: Price, second?: Price, single?: boolean) {
  if (!first && !second) return main(0)
  if (first && second && first !== second && !single) return main(second) + struck(first)
  return main(first || second, ' style="font-size:0.6rem"')
}

/** Two decimals; 0 for everything that is no amount above zero. */
export const _moneyFormat = (value: unknown) => (Number(value) > 0 ? fixed(value as number) : 0)

/** The gross margin in whole percent. */
export const _showProductProfit = (retail: Price, price: Price) =>
  Number(retail) && Number(price) ? round(mul(div(sub(retail, price, -1), retail, 10), 100, -1), 0) : 0

export const _getProductPrice = (_goods: unknown, price: Price) => price

export const _calcGoodsTotal = <K extends string>(list: Partial<Record<K, number>>[], field: K) =>
  list.reduce((total, item) => add(total, item[field], -1), 0)

/** The first ten names; from ten on, "等" says that there may be more. */
export function _getCouponName(list: { name?: string; goodsName?: string }[]) {
  const names = list
    .slice(0, 10)
    .map(({ name, goodsName }) => name || goodsName)
    .filter(Boolean)
    .join('、')
  return list.length >= 10 ? `${names}等` : names
}

interface SalesTime {
  StartTime: string
  EndTime: string
}
interface FullPresent {
  PresentType: number
  [key: string]: unknown
}
export interface OlderPromotion {
  Id: string
  PromotionName: string
  SalesPromotionTimes?: SalesTime[]
  SalesPromotionRules?: {
    SalesPromotionRuleFullPresents?: FullPresent[]
    SalesPromotionRuleSingleProducts?: Record<string, unknown>[]
  }[]
}
interface PromotionRule {
  Id: string
  PromotionName: string
  SalesTime: Partial<SalesTime>
  SalesRule: Record<string, unknown>
}

/** Rules by what they give, with the current promotion that ends first. */
export function _analysisGoodsActivity(promotions: (OlderPromotion | undefined)[]) {
  const now = Date.now()
  const groups = {
    MoneyPresents: [] as PromotionRule[],
    AmountPresents: [] as PromotionRule[],
    SingleProducts: [] as PromotionRule[],
  }
  let first: { Id: string; end: ReturnType<typeof parseDate> } | undefined
  for (const promotion of promotions) {
    if (!promotion) continue
    const { Id, PromotionName } = promotion
    const current = promotion.SalesPromotionTimes?.findLast(
      ({ StartTime, EndTime }) => parseDate(StartTime).valueOf() <= now && parseDate(EndTime).valueOf() >= now,
    )
    if (current) {
      const end = parseDate(current.EndTime)
      if (!first || first.end.isAfter(end)) first = { Id, end }
    }
    const record = (SalesRule: Record<string, unknown>): PromotionRule => ({
      Id,
      PromotionName,
      SalesTime: current ?? {},
      SalesRule,
    })
    for (const rule of promotion.SalesPromotionRules ?? []) {
      for (const present of rule.SalesPromotionRuleFullPresents ?? []) {
        if (present.PresentType === ReducationType.Money) groups.MoneyPresents.push(record(present))
        else if (present.PresentType === ReducationType.Amount) groups.AmountPresents.push(record(present))
      }
      groups.SingleProducts.push(...(rule.SalesPromotionRuleSingleProducts ?? []).map(record))
    }
  }
  const all = [...groups.MoneyPresents, ...groups.AmountPresents, ...groups.SingleProducts]
  if (!all.length) return undefined
  const marked = all.findLast(({ Id }) => Id === first?.Id)
  return {
    ...groups,
    FirstEnd:
      marked && first
        ? { Id: marked.Id, Activity: marked, EndTime: first.end.format('YYYY-MM-DD HH:mm:ss') }
        : undefined,
  }
}

export interface OlderCouponPackage {
  PackageGiftType: number
  OutPackageIssueCouponDtos?: { OutCouponIssueDto: Record<string, unknown> }[]
}

export const _analysisGoodsCanUseCoupons = (packages: OlderCouponPackage[]) =>
  packages.flatMap(({ OutPackageIssueCouponDtos }) =>
    (OutPackageIssueCouponDtos ?? []).map(({ OutCouponIssueDto }) => OutCouponIssueDto),
  )

export function _analysisGoodsCoupons(packages: OlderCouponPackage[]) {
  const of = (kind: number) => _analysisGoodsCanUseCoupons(packages.filter((item) => item.PackageGiftType === kind))
  const [ReceiveCoupons, GiftCoupons] = [of(PackageGiftType.Receive), of(PackageGiftType.Gift)]
  return ReceiveCoupons.length || GiftCoupons.length ? { ReceiveCoupons, GiftCoupons } : undefined
}

/** Whole days, and the rest as hours:minutes:seconds; below zero once the end has passed. */
export function _analysisActivityDiffTime(end?: string | Date, start?: string | Date): [string, string] | undefined {
  if (!end || !start) return undefined
  const seconds = Math.round(parseDate(end).diff(parseDate(start)) / 1000)
  const rest = seconds % 86_400
  return [
    String(Math.trunc(seconds / 86_400)),
    [Math.trunc(rest / 3600), Math.trunc((rest % 3600) / 60), rest % 60].join(':'),
  ]
}
