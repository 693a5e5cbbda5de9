import { unitPriceUnder } from '@/core/activityPrice'
import type { Commodity, GoodsActivityInfo } from '@/core/commerce'
import { read } from '@/core/request'
import { activity } from '@/remotes/activityUtils'
import type { ShownActivity } from '@/remotes/goodsItem/ActivityTxt/shownActivity'
import { computed, ref, shallowRef, watchEffect } from 'vue'
import { displayedStock, offersOf, type CommodityDetail } from './detail'

/** A goods with all that is offered on it, and the one activity that prices it now. */
export function useGoodsDetail(goodsId: string, failed: (msg: string) => void) {
  const product = ref<CommodityDetail>()
  const activities = shallowRef<ShownActivity[]>([])
  const applied = shallowRef<ShownActivity>()
  const offered = shallowRef<GoodsActivityInfo>({ activities: [] })
  const recommended = ref<Commodity[]>([])
  const isGuaranteed = ref(false)

  /** What the page prices is what its buy control offers. */
  function apply(subActivityId?: string) {
    const chosen = activities.value.find((one) => one.subActivityId === subActivityId)
    const goods = product.value?.commodityInfomation
    if (!chosen || !goods) return
    applied.value = chosen
    Object.assign(goods, { priceLimit: unitPriceUnder(chosen, goods), _metaActivity: { ...chosen, id: chosen.sortId } })
  }

  async function getProduct() {
    const [answer, info] = await Promise.all([
      read<CommodityDetail>('/query/commodity/commodity-detail', { commodityId: goodsId }),
      activity.getActivityWithGoodsId(goodsId),
    ])
    if (!answer.success || !answer.data) return failed(answer.msg ?? '')
    const { ladder, activities: own } = offersOf(answer.data, info.activities)
    const goods = answer.data.commodityInfomation
    offered.value = info
    activities.value = own
    product.value = {
      ...answer.data,
      priceLadder: ladder,
      commodityInfomation: { ...goods, priceLadder: ladder, priceLimit: goods.price, _metaActivity: null },
    }
    // An activity that the store can't take part in doesn't set the price while there is another.
    apply((own.find(({ passThreshold }) => passThreshold) ?? own[0])?.subActivityId)
  }

  const stock = computed(() => (product.value ? displayedStock(product.value.commodityInfomation, offered.value) : 0))
  // What the page calls out of stock can't be bought on it.
  watchEffect(() => {
    if (product.value && stock.value <= 0) product.value.commodityInfomation.isSoldOut = true
  })

  void getProduct()
  void read<Commodity[]>('/query/commodity/recommend-commodities', { commodityId: goodsId }).then(
    ({ success, data }) => {
      if (success && data) recommended.value = data
    },
  )
  void activity.isPayHighApplyGoods(goodsId).then((is) => {
    isGuaranteed.value = is
  })

  return {
    product,
    activities,
    applied,
    recommended,
    isGuaranteed,
    apply,
    stock,
  }
}
