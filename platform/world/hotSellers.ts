import { bestSellers } from './catalogue.ts'
import type { Buyer } from './customers.ts'
import type { Goods } from './goods.ts'
import { goodsBehind } from './home.ts'

/** The floors of `Home` whose "more" these lists are: what stands there comes first here. */
const floors = { season: '71005', clinics: '71008', pharmacies: '71011' }
const MOST = 40

/** What sells best in a season or with one kind of buyer, in all or in one class. */
export function hotSellers(buyer: Buyer, zone: keyof typeof floors, classId = ''): Goods[] {
  const able = bestSellers(buyer).filter((goods) => goods.classId.startsWith(classId))
  const [sold, first] = [new Set(able), goodsBehind(floors[zone], buyer.divisionId) ?? []]
  return [...new Set([...first.filter((goods) => sold.has(goods)), ...able])].slice(0, MOST)
}
