/*
 * Fills the page that follows a payment. `endingOf` turns the method into flags; `begin` then has
 * the order screens refreshed and starts the reads side by side, each filling its own ref when it
 * arrives. Without an order or a method nothing is read and the user is sent home.
 */
import { $bus } from '@/core/bus'
import { toast } from '@/core/feedback'
import { readAtOnce } from '@/core/request'
import { _go, _goHome } from '@/shell/navigation'
import type { LinkItem } from '@/shell/links'
import { useScreen } from '@/shell/screen'
import { ref } from 'vue'
import type { PayPurpose } from '../payTypes'
import { endingOf, type PayEnding } from './endings'
import type { LuckyDraw } from './LuckyDraws.vue'

export interface Advert extends LinkItem {
  id: string
  image: string
  title?: string
}

/** What a store hears once it has paid: reminders, prizes, advice and adverts. Whatever can't be loaded is left out. */
export function usePaySuccess(orderId?: string, payMethod?: PayEnding, type?: PayPurpose) {
  const { confirm } = useScreen()
  const banner = ref<Advert[]>([])
  const successPrompt = ref('')
  const luckyDrawList = ref<LuckyDraw[]>([])
  const isLuckyDrawPopupVisible = ref(false)

  async function load<T>(path: string, keep: (data: T) => void, params?: Record<string, unknown>) {
    const answer = await readAtOnce<T>(path, params)
    // A failed or empty answer leaves the ref at its initial value and says nothing.
    if (answer.success && answer.data) keep(answer.data)
  }

  async function remindOfPapers() {
    const answer = await readAtOnce<boolean>('/query/person/customer/issubmit-audit-info')
    // Just an explicit false brings the reminder; null or a missing value doesn't.
    if (!answer.success || answer.data !== false) return
    const agreed = await confirm({
      title: '首营资料提醒',
      message: '下单成功，请尽快提交首营资料，否则存在经营风险',
      confirmText: '去提交',
    })
    if (agreed) void _go('FirstOrderVerify', {}, null, true)
  }

  function begin(ending: ReturnType<typeof endingOf>) {
    for (const event of ['refreshOrderList', 'refreshOrderDetail']) $bus.$emit(event, {})
    // Kept as a promise and not awaited here, so the adverts and tips don't wait for the user's
    // reply.
    const reminded = ending.asksForPapers ? remindOfPapers() : Promise.resolve()
    void load<Advert[]>(
      '/query/content/advertisement/list',
      (adverts) => {
        banner.value = adverts
      },
      { TerminalType: 1, Position: 5 },
    )
    void load<string>('/query/pay/success/tips-msg', (text) => {
      successPrompt.value = text
    })
    if (!ending.offersDraws || type === 'recharge') return
    void load<LuckyDraw[]>('/usecase/order/prize/commodity/luckydraw', async (draws) => {
      luckyDrawList.value = draws
      // The draws wait until the reminder has been answered or found needless, so the two pop-ups
      // don't cover each other.
      await reminded
      isLuckyDrawPopupVisible.value = draws.length > 0
    })
  }

  if (orderId && payMethod) begin(endingOf(payMethod))
  else {
    toast('订单数据异常')
    void _goHome(4)
  }
  return { banner, successPrompt, luckyDrawList, isLuckyDrawPopupVisible }
}
