import { takeWholeCart } from './cartCounts'
import { $manualRefreshOrder, $omitEvt, isHeard } from './events'
import { $loading } from './loading'
import { read } from './request'
import { $auth, sameStore } from './session'

const mobile = /^1[02-9]\d{9}$/
const landline = /^((\d{3}-)?\d{8}|(\d{4}-)?\d{7,8})(-\d+)?$/
const ideographs =
  /^[\u4E00-\u9FEA\u3400-\u4DB5\u{20000}-\u{2A6D6}\u{2A700}-\u{2B734}\u{2B740}-\u{2B81D}\u{2B820}-\u{2CEA1}\u{2CEB0}-\u{2EBE0}\uFA0E\uFA0F\uFA11\uFA13\uFA14\uFA1F\uFA21\uFA23\uFA24\uFA27-\uFA29]+$/u

const cleanText = (text: string) => text.replace(/\s+/g, '').replace(/[/\\|^?%&:*<>。“"？$：”]/g, '')
const announceLoading = (isLoading: boolean) => {
  if (isHeard('changeLoading')) $omitEvt('changeLoading', { from: '加购', isLoading })
}

const isNothing = (value: unknown) => !value || (Array.isArray(value) && !value.length)

/** Deep equality, in which every way of saying nothing is the same, and so is an absent member. */
function isEqual(a: any, b: any): boolean {
  if (isNothing(a) || isNothing(b)) return isNothing(a) && isNothing(b)
  if (a instanceof Date || b instanceof Date) return Number(a) === Number(b)
  if (typeof a !== 'object' || typeof b !== 'object') return String(a) === String(b)
  if (Array.isArray(a) !== Array.isArray(b) || (Array.isArray(a) && a.length !== b.length)) return false
  return Object.keys({ ...a, ...b }).every((key) => isEqual(a[key], b[key]))
}

/** Compares dotted versions number by number: 1, 0 or −1. */
function compareVersion(a: string, b: string) {
  const [left, right] = [a, b].map((version) => version.split('.').map((part) => Number.parseInt(part, 10)))
  for (let i = 0; i < Math.max(left.length, right.length); i++) {
    const [one, other] = [left[i] ?? 0, right[i] ?? 0]
    if (one > other) return 1
    if (one < other) return -1
  }
  return 0
}

/** Counts the packages of the cart, and gives their ids; nothing when they can't be read. */
async function getPackageList(): Promise<string[] | undefined> {
  const isHere = sameStore()
  const answer = await read<{ setMealInfos: { setMealId: string }[] }[]>('/query/order/shopping-cart/info-setmeal')
  if (!answer.success || !isHere()) return undefined
  const ids = (answer.data ?? []).flatMap(({ setMealInfos }) => (setMealInfos ?? []).map(({ setMealId }) => setMealId))
  const divisionId = $auth.getDivisionId()
  for (const commodityId of ids) $omitEvt('buycarChanged', { from: 'utils', type: 'add', divisionId, commodityId })
  return ids
}

/** Helpers that every screen has at hand. */
export const $qiv = {
  /** A copy of the page stack after each opening. */
  routerHistory: [] as { href: string; attrs: Record<string, any> }[],

  openLoading(isShowMask = false, duration = 15_000) {
    announceLoading(true)
    $loading.show({ isShowMask: !!isShowMask, type: 'muv', duration })
  },
  clearLoading() {
    announceLoading(false)
    $loading.hide()
  },

  /** 1 a mobile number, 2 a landline, 0 either. */
  ValidatePhone: (text: string, mode: number = 1) =>
    ([0, 1].includes(mode) && mobile.test(text)) || ([0, 2].includes(mode) && landline.test(text)),
  ValidatePassword: (text: string) => /^[A-Za-z\d]{8,16}$/.test(text),
  ValidateTaxpayerNo: (text: string) => /^(?!0+$)[\dA-Z]{7,20}$/.test(text),
  validateChinessTxt: (text: string) => ideographs.test(text),
  ValidateTel: (text: string) => text.replace(/[^\d\-_]/g, ''),
  replaceBlankAndSpecial: cleanText,
  replaceBlankSpecialAndO: cleanText,

  /** Reads the cart's goods from the server. A read that fails leaves the cart id set as it is. */
  async updateBuycartTotal() {
    const isHere = sameStore()
    const askedAt = Date.now()
    const answer = await read<{ commodityId: string; buyCount: number }[]>('/query/order/shopping-cart/simpleinfo')
    if (!isHere()) return
    const goods = Object.fromEntries(
      ((answer.success && answer.data) || []).map(({ commodityId, buyCount }) => [commodityId, buyCount]),
    )
    if (answer.success) $manualRefreshOrder({ [$auth.getDivisionId() ?? '']: goods }, true)
    const packages = await getPackageList()
    if (answer.success && packages) takeWholeCart([...Object.keys(goods), ...packages], askedAt)
  },
  getPackageList,
  compareVersion,
  isEqual,
}
