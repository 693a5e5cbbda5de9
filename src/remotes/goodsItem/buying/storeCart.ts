import type { CartPackage } from '@/core/commerce'
import { readAs, writeAs, type ResponseEnvelope } from '@/core/request'
import { isLost } from '@/core/request/envelope'
import { $auth, sameStore } from '@/core/session'

const TRIES = 5
const pause = (ms: number) => new Promise((done) => setTimeout(done, ms))

/**
 * The cart of the store that is signed in now. Whatever is begun with it stays with that store, also what is sent only
 * after the buyer has gone to another one.
 */
export function storeCart() {
  const token = $auth.getToken()

  /** What it really holds; nothing when it can't be asked, or nobody wants to know any more. */
  async function look<T>(path: string, isWanted: () => boolean): Promise<T | undefined> {
    for (let attempt = 0; attempt < TRIES && isWanted(); attempt++) {
      if (attempt) await pause(500 * 2 ** attempt)
      const answer = await readAs<T>(token, path)
      if (answer.success) return answer.data
    }
    return undefined
  }

  return {
    token,
    /** Whether its counts are still those that the app shows. */
    isHere: sameStore(),
    look,

    /** For changes that name whole quantities: one whose answer is lost goes again. */
    async change<T>(path: string, body: unknown): Promise<ResponseEnvelope<T>> {
      const answer = await writeAs<T>(token, path, body)
      return isLost(answer) ? writeAs<T>(token, path, body) : answer
    },

    /** How many there are of each goods and of each package. */
    async counts(isWanted: () => boolean): Promise<Record<string, number> | undefined> {
      const [goods, groups] = await Promise.all([
        look<{ commodityId: string; buyCount: number }[] | null>('/query/order/shopping-cart/simpleinfo', isWanted),
        look<{ setMealInfos?: CartPackage[] }[] | null>('/query/order/shopping-cart/info-setmeal', isWanted),
      ])
      if (goods === undefined || groups === undefined) return undefined
      const packages = (groups ?? []).flatMap(({ setMealInfos }) => setMealInfos ?? [])
      return Object.fromEntries([
        ...(goods ?? []).map(({ commodityId, buyCount }) => [commodityId, buyCount]),
        ...packages.map(({ setMealId, count }) => [setMealId, count]),
      ])
    },
  }
}
export type StoreCart = ReturnType<typeof storeCart>
