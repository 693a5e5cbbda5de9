/*
 * Keeps the medicines that each store has asked for, by store id; a wish is added only after
 * passing all checks, and the first that fails throws its `Refusal`.
 */
import { Refusal } from '../services.ts'
import type { Buyer } from './customers.ts'
import { remember } from './memory.ts'

/** A medicine that a store would like the platform to take up, as its form sends it. */
export interface Wish {
  Name: string
  Specification: string
  SupplyPrice: string
  MonthlySales: string
  Manufacturer: string
  RetailPrice: string
  ImgList: string[]
}

const wishes = remember(() => new Map<string, Wish[]>())
export const wishesOf = ({ store }: Buyer) => wishes().get(store.id) ?? []

/**
 * Two wishes are the same if these three agree once trimmed; price and sales don't count, and a
 * missing maker equals an empty one.
 */
const keyOf = ({ Name, Specification, Manufacturer }: Partial<Wish>) =>
  [Name, Specification, Manufacturer].map((value) => String(value ?? '').trim()).join('/')

export function addWish(buyer: Buyer, wish: Partial<Wish>) {
  if (!wish.Name?.trim() || !wish.Specification?.trim()) throw new Refusal('请填写药品名称和规格')
  // Negated so that NaN is refused too: a missing price or "abc" fails just as "0" does.
  if (!(Number(wish.SupplyPrice) > 0) || !(Number(wish.MonthlySales) > 0)) throw new Refusal('供货价和月销量须大于0')
  if (wish.RetailPrice && !(Number(wish.RetailPrice) > 0)) throw new Refusal('零售价须大于0')
  if ((wish.ImgList?.length ?? 0) > 4) throw new Refusal('药品图片最多4张')
  const own = wishesOf(buyer)
  if (own.some((one) => keyOf(one) === keyOf(wish))) throw new Refusal('该药品您已提交过，请勿重复提交')
  wishes().set(buyer.store.id, [...own, wish as Wish])
  return true
}
