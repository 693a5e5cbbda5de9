/*
 * Loads a tree of categories for a given source and holds a choice in two stages. Taps change
 * `place`, and with it `category`, at once; `confirmed` keeps what closing the drop-down falls
 * back to. A newly loaded tree drops both, since a place is made of indexes that mean nothing in
 * another tree.
 */
import { readAtOnce } from '@/core/request'
import { $store } from '@/core/store'
import { computed, ref, shallowRef, watch } from 'vue'
import { categoryAt, type CategoryNode, type Place } from '../Category/categoryTree'

const TREE = '/query/commodity/operation-classify/with-commodity-count/by-tree'

/** Whose goods the categories hold; by default the whole mall's. */
export interface ClassifySource {
  localizeType?: string | number
  sourceId?: string | number
  innerLinkType?: string | number
  isShowMore?: boolean
}

/** The category that a list is narrowed down to. A choice counts once it has been confirmed. */
export function useClassify(source: Readonly<ClassifySource>) {
  const tree = shallowRef<CategoryNode[]>([])
  const place = ref<Place>()
  const isShowClassify = ref(false)
  const category = computed(() => place.value && categoryAt(tree.value, place.value))
  let confirmed: Place | undefined
  let run = 0

  watch(isShowClassify, (isOpen) => {
    // This runs after `confirm` and `clear` too, but they have set `confirmed` to the same place,
    // so it changes nothing then.
    if (!isOpen) place.value = confirmed
  })

  async function getClassify() {
    const own = ++run
    const { localizeType, sourceId, innerLinkType, isShowMore } = source
    const answer = await readAtOnce<CategoryNode[]>(localizeType ? `${TREE}/scope/all` : `${TREE}/all`, {
      LocalizeType: localizeType,
      id: sourceId,
      isControl: $store.authIsControlGroupMan,
      innerLinkType,
      isShowMore,
    })
    // After a failure the former tree and the choice in it stay.
    if (own !== run || !answer.success) return
    tree.value = answer.data ?? []
    place.value = confirmed = undefined
  }

  const choose = (change: Partial<Place>) => {
    // Levels that aren't passed begin anew, except the first: from {1, 2, 3}, `{ second: 0 }`
    // gives {1, 0, 0}.
    place.value = { first: place.value?.first ?? 0, second: 0, third: 0, ...change }
  }

  return {
    tree,
    place,
    category,
    isShowClassify,
    getClassify,
    firstCategoryChange: (first: number) => choose({ first }),
    secondCategoryChange: (second: number) => choose({ second }),
    // `choose` would set `second` back to 0, and the tab would be looked up under the wrong entry.
    thirdCategoryChange: (third: number) => choose({ second: place.value?.second ?? 0, third }),
    confirm() {
      confirmed = place.value
      isShowClassify.value = false
    },
    clear() {
      place.value = confirmed = undefined
      isShowClassify.value = false
    },
  }
}
