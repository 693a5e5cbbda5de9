import { $auth, type Division } from '@/core/session'
import { _go } from '@/shell/navigation'
import { enterAsTourist } from '@/shell/storeEntry'

/** Into the mall without a store of one's own: the session shows the one that tourists see. */
export const lookAround = (division: Division, isWanted: () => boolean) =>
  enterAsTourist(division, isWanted, ({ customer: { id, name, address, customerType } }) => {
    $auth.setServiceData({ 门店名称: name, 注册地址: address, 门店类型: customerType || '全部' })
    $auth.setCustomerType(customerType)
    $auth.setCustomerId(id)
    $auth.setCustomerName(name)
    return _go('Home', {}, null, true, true)
  })
