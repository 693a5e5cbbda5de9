/*
 * Loads the receiving addresses, picks one to start with, and keeps the delivery method in step
 * with the address. Changes of address go through the worked order, which is calculated again with
 * both values together. Edits arrive over the bus for as long as the surrounding scope lives.
 */
import { $bus } from '@/core/bus'
import { readAtOnce } from '@/core/request'
import { computed, onScopeDispose, ref, shallowRef } from 'vue'
import type { Page } from './orderAnswers'
import type { DeliveryMethod, ReceivingAddress } from './types'
import type { WorkedOrder } from './useWorkedOrder'

type EditedAddress = Partial<ReceivingAddress> & { customerId: string; isChang?: boolean }

/** Where the order goes, and how it gets there. */
export function useReceiving({ choices, inTurn, rework, note }: WorkedOrder, page: Page) {
  /** The first address chosen stands in front. */
  const addressList = shallowRef<ReceivingAddress[]>([])
  const isFailed = ref(false)
  const isMainStore = ref<boolean>()
  // An address that is not in the list gives -1, which is raised to 0, the front one.
  const chooseAddressIndex = computed(() =>
    Math.max(
      0,
      addressList.value.findIndex(({ customerId }) => customerId === choices.value.receivingCustomerId),
    ),
  )

  async function deliveryTo({ areaId }: ReceivingAddress): Promise<DeliveryMethod | undefined> {
    const answer = await readAtOnce<DeliveryMethod>('/query/aftersale/logistics/customer/logistics-docment', { areaId })
    // A failed request keeps the delivery method in force, whereas a successful one without data
    // clears it.
    return answer.success ? answer.data : choices.value.delivery
  }

  /** The delivery method belongs to the area, so it is known before the order is worked out again. */
  const deliverTo = (address: ReceivingAddress) =>
    rework(async (now) => ({ ...now, receivingCustomerId: address.customerId, delivery: await deliveryTo(address) }))

  const setDefaultAddressList = () =>
    inTurn(async () => {
      // Reset at the start, so that a retry does not go on showing the old failure.
      isFailed.value = false
      const answer = await readAtOnce<ReceivingAddress[]>('/query/person/customer/get-order-customers')
      const list = answer.success ? (answer.data ?? []) : []
      const usual = list.find(({ isDefault }) => isDefault)
      // The last address used wins over the default, and the default over the first in the list.
      const chosen = list.find(({ isLastLogistics }) => isLastLogistics) ?? usual ?? list[0]
      isFailed.value = !chosen
      if (!chosen) return
      // Read from the default address, which need not be the chosen one.
      isMainStore.value = usual?.isMain
      // With B chosen, A, B, C becomes B, A, C.
      addressList.value = [chosen, ...list.filter((one) => one !== chosen)]
      // Noted before the delivery request, so the receiver is known while that is still under way.
      note({ receivingCustomerId: chosen.customerId })
      note({ delivery: await deliveryTo(chosen) })
    })

  async function takeEdited({ isChang, ...edited }: EditedAddress) {
    const known = addressList.value.find(({ customerId }) => customerId === edited.customerId)
    // An edit to an address that is not listed is ignored.
    if (!known) return
    const address = { ...known, ...edited }
    // The list takes the edit before the question, so it holds even if the buyer declines to start
    // anew.
    addressList.value = addressList.value.map((one) => (one === known ? address : one))
    const startsAnew =
      isChang &&
      (await page.confirm({
        title: '温馨提示',
        message: '收货地区有变动，请重新选择商品后下单',
        confirmText: '重新下单',
        cancelText: '取消',
      }))
    if (startsAnew) page.backToCart()
    else await deliverTo(address)
  }
  $bus.$on('showPopup', takeEdited)
  // Needs the same function that was registered, or the bus would go on calling a page that is
  // gone.
  onScopeDispose(() => $bus.$off('showPopup', takeEdited))

  void setDefaultAddressList()
  return {
    addressList,
    chooseAddressIndex,
    isFailed,
    setDefaultAddressList,
    chooseAddressInfo: computed((): ReceivingAddress | undefined =>
      choices.value.receivingCustomerId ? addressList.value[chooseAddressIndex.value] : undefined,
    ),
    /** A branch may have its goods sent to its head store, and back. */
    canSwitch: computed(() => addressList.value.length > 1 && isMainStore.value === false),
    // Steps on and wraps round: with two addresses, index 1 leads to (1 + 1) % 2 = 0.
    chooseAddress: () => deliverTo(addressList.value[(chooseAddressIndex.value + 1) % addressList.value.length]),
  }
}
