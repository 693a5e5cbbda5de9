import { computed, ref, type Ref } from 'vue'

export interface Anchor {
  name: string
  /** Without one: the top of the page. */ block?: HTMLElement | null
}

/** Beyond this the bar stands over what is read. */
const SCROLLED = 50
const BAR = 80

/** The bar's ways to the parts of a long page, and the part that is being read. */
export function useAnchors(scroller: Readonly<Ref<HTMLElement | null>>, list: () => Anchor[]) {
  const isScrolled = ref(false)
  const current = ref(0)
  const anchors = computed(list)
  const topOf = ({ block }: Anchor) => Math.max(0, (block?.offsetTop ?? 0) - BAR)

  return {
    isScrolled,
    current,
    anchors,
    follow() {
      const { scrollTop, scrollHeight, clientHeight } = scroller.value!
      isScrolled.value = scrollTop > SCROLLED
      const isAtEnd = scrollTop + clientHeight >= scrollHeight - 1
      current.value = isAtEnd
        ? anchors.value.length - 1
        : anchors.value.findLastIndex((anchor) => topOf(anchor) <= scrollTop + 1)
    },
    goTo: (anchor: Anchor) => scroller.value?.scrollTo({ top: topOf(anchor), behavior: 'smooth' }),
  }
}
