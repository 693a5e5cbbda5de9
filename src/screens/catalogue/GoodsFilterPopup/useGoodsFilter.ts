/*
 * Keeps a draft of the filter criteria and derives the pop-up's chips from it. `open` fills the
 * draft and asks for the category's brands; a tap on a chip writes to the draft, from which all
 * sections are computed again; `confirm` and `reset` hand out copies. As the draft takes in the
 * whole query, fields that have no chip, such as the search word, come back with the rest.
 */
import { HEALTH_CARE_TYPE } from '@/core/enums/base'
import { readAtOnce } from '@/core/request'
import { $store } from '@/core/store'
import { xor } from 'es-toolkit'
import { computed, ref, shallowRef } from 'vue'
import type { GoodsFilterCriteria, GoodsListQuery } from '../goodsQuery'

interface GoodsBrandOption {
  id: string
  brandName: string
}
interface Chip {
  text: string
  isOn: boolean
  tap(): void
}

/**
 * A function, so that each draft gets arrays of its own.
 */
const fresh = (): GoodsFilterCriteria => ({
  InventoryIsEnough: '',
  IsPromotion: '',
  IsInBusinessScope: true,
  Uncontrolled: true,
  IsMyControl: true,
  CanControl: true,
  PriceType: '',
  HealthCareTypes: '',
  isMedicalOverallPlanning: '',
  isMedicalBaseDrug: '',
  isMedicalGather: '',
  BrandIds: [],
  commodityType: [],
  isOverallPlanning: [],
  reset: false,
})

/** What is chosen in the pop-up until the buyer confirms it. */
export function useGoodsFilter() {
  const draft = ref(fresh())
  const brands = shallowRef<GoodsBrandOption[]>([])
  let run = 0

  const set = (change: Partial<GoodsFilterCriteria>) => void Object.assign(draft.value, change)
  // The fields whose type admits a T: `Field<true>` lets `flag` be called only for fields that can
  // be true.
  type Field<T> = {
    [F in keyof GoodsFilterCriteria]-?: T extends GoodsFilterCriteria[F] ? F : never
  }[keyof GoodsFilterCriteria]

  /** `off`: what is asked for once it isn't chosen. */
  const flag = (text: string, field: Field<true>, off: boolean | '' = false): Chip => {
    // Both false and '' count as off, and so does a missing value.
    const isOn = !!draft.value[field]
    return { text, isOn, tap: () => set({ [field]: isOn ? off : true }) }
  }
  const insured = (bit: number): Chip => {
    const sum = draft.value.HealthCareTypes || 0
    // The kinds are bits of one number, and a tap flips its own: with 5, tapping 4 leaves 1, and
    // tapping 1 then leaves 0, which becomes '' for no restriction.
    return { text: HEALTH_CARE_TYPE[bit], isOn: !!(sum & bit), tap: () => set({ HealthCareTypes: sum ^ bit || '' }) }
  }
  const member = <T>(text: string, field: 'BrandIds' | 'commodityType', value: T): Chip => {
    const chosen = (draft.value[field] ?? []) as T[]
    // `xor` adds the value if it is missing and removes it if it is there, in a new array.
    return { text, isOn: chosen.includes(value), tap: () => set({ [field]: xor(chosen, [value]) }) }
  }
  const priced = (text: string, kind: string): Chip => {
    const isOn = draft.value.PriceType === kind
    // The kinds exclude each other, as one field holds the chosen one.
    return { text, isOn, tap: () => set({ PriceType: isOn ? '' : kind }) }
  }

  // A chip keeps the state it was built with. Tapping the same object twice sets the same value
  // twice, so take chips from `sections` anew after each tap.
  const sections = computed(() => [
    {
      title: '商品状态',
      chips: [
        flag('货源充足', 'InventoryIsEnough'),
        flag('商品促销', 'IsPromotion'),
        flag('仅看营业范围内商品', 'IsInBusinessScope'),
      ],
    },
    {
      title: '专销状态',
      chips: $store.authIsControlGroupMan
        ? [flag('非专销品', 'Uncontrolled'), flag('我的专销', 'IsMyControl'), flag('可增加专销', 'CanControl')]
        : [],
    },
    { title: '品牌', chips: brands.value.map(({ id, brandName }) => member(brandName, 'BrandIds', id)) },
    {
      title: '医保类型',
      chips: [
        ...[1, 2, 4, 8].map(insured),
        flag('统筹', 'isMedicalOverallPlanning', ''),
        flag('基药', 'isMedicalBaseDrug', ''),
        flag('集采', 'isMedicalGather', ''),
      ],
    },
    { title: '商品类型', chips: [member('商品', 'commodityType', 0), member('副品', 'commodityType', 5)] },
    {
      title: '价格类型',
      chips: [priced('常规价商品', '1'), priced('活动价商品', '2'), priced('阶梯价商品', '3')],
    },
  ])

  /** A brand that the category lacks can't be seen, so it isn't chosen either. */
  async function getBrandList(operationalClassifyId?: string) {
    const own = ++run
    const answer = await readAtOnce<GoodsBrandOption[]>('/query/commodity/commodity-search-condition/brand', {
      operationalClassifyId,
    })
    // An outdated answer is dropped. After a failed one, brands and choice stay, as nothing is
    // known about what the category has.
    if (own !== run || !answer.success) return
    brands.value = answer.data ?? []
    // The new brands must be in place first, because the filter looks them up. An empty answer
    // clears the choice.
    set({ BrandIds: draft.value.BrandIds?.filter((id) => brands.value.some((brand) => brand.id === id)) ?? [] })
  }

  return {
    sections,
    /** A list's own filters are what is chosen at first. Without them the pop-up keeps its own from last time. */
    open(query?: Partial<GoodsListQuery>, keepsOwn = false) {
      if (!keepsOwn) {
        // Read before the draft is replaced: where the query has '' or nothing for these two, the
        // former choice holds.
        const { HealthCareTypes, PriceType } = draft.value
        draft.value = {
          ...fresh(),
          ...query,
          HealthCareTypes: query?.HealthCareTypes || HealthCareTypes,
          PriceType: query?.PriceType || PriceType,
        }
      }
      // Comes after the draft is filled, so that the brands of the query are the ones checked
      // against the answer.
      void getBrandList(query?.OperationalClassifyId)
    },
    // The draft may still carry `reset: true` from an earlier reset, which a confirmed choice must
    // not pass on.
    confirm: (): GoodsFilterCriteria => ({ ...draft.value, reset: false }),
    reset(): GoodsFilterCriteria {
      // Writes just the fields of `fresh`; the word, the category and the loaded brands stay.
      set({ ...fresh(), reset: true })
      return { ...draft.value }
    },
  }
}
