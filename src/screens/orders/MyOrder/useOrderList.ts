import { $bus } from '@/core/bus'
import type { Order } from '@/core/orders'
import { read, readAtOnce } from '@/core/request'
import { usePagedList } from '@/core/usePagedList'
import { useScreen } from '@/shell/screen'
import { onScopeDispose, ref, watch } from 'vue'

const PAGE = 10

/** By their place: the state that the platform is asked for. */
export const tabs = ['全部', '待付款', '待发货', '待收货', '已完成', '已关闭']

/** The store's orders in one state, found by the name of their goods. */
export function useOrderList(first: number) {
  const tab = ref(tabs[first] ? first : 0)
  const searchName = ref('')
  const isBloodAnalyseStore = ref(false)
  let shown = PAGE

  const list = usePagedList<Order>(async ({ offset }) => {
    const pageSize = offset ? PAGE : shown
    const answer = await read<Order[]>('/query/order/orderapp/order-app-list', {
      orderState: tab.value,
      commodityName: searchName.value,
      pageIndex: Math.floor(offset / PAGE) + 1,
      pageSize,
    })
    if (!answer.success) return undefined
    const items = answer.data ?? []
    return { items, hasNext: items.length === pageSize }
  })

  function begin() {
    shown = PAGE
    return list.reload(true)
  }
  /** All that has been listed so far, so that the buyer finds their place again. */
  function refresh() {
    shown = Math.max(PAGE, Math.ceil(list.items.value.length / PAGE) * PAGE)
    return list.reload()
  }

  watch(tab, begin)
  useScreen({ beforeReshow: () => void refresh() })
  $bus.$on('refreshOrderList', refresh)
  onScopeDispose(() => $bus.$off('refreshOrderList', refresh))
  void readAtOnce<boolean>('/query/basics/division/is-ledger').then(({ success, data }) => {
    if (success) isBloodAnalyseStore.value = !!data
  })

  return { tab, searchName, list, begin, refresh, isBloodAnalyseStore }
}
