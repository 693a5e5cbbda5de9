/*
 * Fetches and holds the data of two notices, and lets each be closed. Answers and closed flags are
 * kept in separate refs and joined in computeds, so a closed notice stays away even if a later
 * fetch brings new data. Nothing is asked at set-up: the caller has to start each request. The
 * last function is independent of the notices and writes its answer to the shared store.
 */
import { read } from '@/core/request'
import { $auth, sameStore } from '@/core/session'
import { $store } from '@/core/store'
import { _jumpTo } from '@/shell/links'
import { computed, ref } from 'vue'
import type { VirtualWinner } from '../HomeLuckyMsg/HomeLuckyMsg.vue'

interface Winners {
  virtualWinners?: VirtualWinner[]
  title?: string
  link?: string
}

const MOST_WINNERS = 30
const LUCKY_DRAW = 1

/** What waits at the foot of `Home`: refused invoice data, and who has won in the lucky draw. */
export function useTips() {
  const invoiceType = ref(0)
  const winners = ref<Winners>()
  const invoiceClosed = ref(false)
  const luckyClosed = ref(false)

  return {
    invoiceType: computed(() => (invoiceClosed.value ? 0 : invoiceType.value)),
    lucky: computed(() => (!luckyClosed.value && winners.value?.virtualWinners?.length ? winners.value : undefined)),
    closeInvoice: () => {
      invoiceClosed.value = true
    },
    closeLucky: () => {
      luckyClosed.value = true
    },

    async getInvoiceStatus() {
      const answer = await read<{ invoiceType: number }>('/query/aftersale/customerinvoice/status')
      if (answer.success) invoiceType.value = answer.data?.invoiceType ?? 0
    },
    async getLuckyMsg() {
      const answer = await read<Winners>('/query/person/externallottery/virtualwinners', {
        divisionId: $auth.getDivisionId(),
        top: MOST_WINNERS,
      })
      // A failure clears the winners, and with them the notice, whereas a failed invoice request
      // keeps the last type.
      winners.value = answer.success ? answer.data : undefined
    },
    showLuckyDrawFrame: () => _jumpTo({ linkType: 2, externalLinkType: LUCKY_DRAW, linkValue: winners.value?.link }),
  }
}

/** Whether the store buys goods under controlled sale. */
export async function getCustomerInfoKx() {
  // Taken before the request, so that a late answer isn't noted for a different store.
  const isHere = sameStore()
  const answer = await read<boolean>('/query/commodity/variety/control/is-join-controlgroup')
  if (answer.success && isHere()) $store._setControlGroupMan(answer.data)
}
