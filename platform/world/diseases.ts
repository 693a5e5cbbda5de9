/*
 * Finds diseases and the goods that their regimens suggest. Seeds hold short goods numbers;
 * soldAmong turns them into goods and keeps those on sale in the buyer's mall, so a result may be
 * shorter than the regimen, or empty.
 */
import { Refusal } from '../services.ts'
import type { Buyer } from './customers.ts'
import { goodsById, isSold, type Goods } from './goods.ts'
import { diseaseSeeds, type DiseaseSeed } from './seed/diseases.ts'

export const diseases = diseaseSeeds.flatMap((group) => group.diseases)

export function diseaseById(id: string): DiseaseSeed {
  const disease = diseases.find((one) => one.id === id)
  if (!disease) throw new Refusal('暂无该疾病的联合用药方案')
  return disease
}

/** Regimens are known by their disease and their place in it: 8101-2. */
export const regimenId = ({ id }: DiseaseSeed, index: number) => `${id}-${index + 1}`

const soldAmong = (numbers: number[], { divisionId }: Buyer) =>
  numbers
    .map((number) => goodsById(String(500_000 + number)))
    .filter((goods): goods is Goods => isSold(goods, divisionId) && goods.onSale)

export function goodsOfRegimen(id: string, buyer: Buyer): Goods[] {
  const [diseaseId, place] = id.split('-')
  // '8101-2' reads index 1 of disease 8101. An id without a place gives NaN, finds nothing and is
  // refused below.
  const regimen = diseaseById(diseaseId).regimens[Number(place) - 1]
  if (!regimen) throw new Refusal('用药方案不存在')
  return soldAmong(regimen[2], buyer)
}

/** All that is suggested for a disease, the regimens' first choices before the alternatives. */
export function goodsForDisease({ regimens }: DiseaseSeed, buyer: Buyer): Goods[] {
  const most = Math.max(0, ...regimens.map(([, , goods]) => goods.length))
  // Takes the first of each regimen, then the second: [1, 2, 3] and [4, 1] become 1, 4, 2, 1, 3,
  // and the set drops the later 1. Shorter regimens add nothing.
  const byTurns = Array.from({ length: most }, (_, index) => regimens.flatMap(([, , goods]) => goods[index] ?? []))
  return soldAmong([...new Set(byTurns.flat())], buyer)
}

const numberOf = ({ id }: Goods) => Number(id) - 500_000
export const diseasesTreatedBy = (goods: Goods) =>
  diseases.filter(({ regimens }) => regimens.some(([, , numbers]) => numbers.includes(numberOf(goods))))
