import type { Commodity } from '@/core/commerce'
import { read, write } from '@/core/request'
import { isLost } from '@/core/request/envelope'

interface Switched {
  isOn: boolean
  isChanged: boolean
  msg?: string
}

/**
 * For services that switch something about a goods on and off with the same request. Sent again it would switch back,
 * so when its answer is lost the goods itself is asked how it stands.
 */
export async function switchGoods(
  path: string,
  id: string,
  field: 'isCollect' | 'arrivalNotice',
  isOn: boolean,
): Promise<Switched> {
  const answer = await write<boolean | null>(path, { id })
  if (answer.success) {
    // Only notices of arrival say so when nothing was changed.
    const isChanged = field === 'isCollect' || !!answer.data
    return { isOn: isOn !== isChanged, isChanged }
  }
  const goods = isLost(answer)
    ? await read<{ commodityInfomation: Commodity }>('/query/commodity/commodity-detail', { commodityId: id })
    : undefined
  const now = goods?.success ? !!goods.data.commodityInfomation[field] : isOn
  return { isOn: now, isChanged: now !== isOn, msg: answer.msg }
}

/** Whether the buyer hears of the arrival of sold-out goods. */
export const switchArrivalNotice = (id: string, isOn: boolean) =>
  switchGoods('/usecase/commodity/subscribe/subscribe-or-cancel', id, 'arrivalNotice', isOn)
