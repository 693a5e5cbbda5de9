import { onBeforeUnmount, onMounted, type Ref } from 'vue'

/** A fling gets no further before the next page is there. */
const AHEAD = 600

const scrollerOf = (element: Element): Element | null => {
  const parent = element.parentElement
  return !parent || /auto|scroll/.test(getComputedStyle(parent).overflowY) ? parent : scrollerOf(parent)
}

/** Calls `reached` whenever the element comes near the visible part of what scrolls it; `check` asks again. */
export function useEndReached(element: Readonly<Ref<Element | null>>, reached: () => void) {
  let observer: IntersectionObserver | undefined
  onMounted(() => {
    if (!element.value) return
    observer = new IntersectionObserver((entries) => entries.at(-1)?.isIntersecting && reached(), {
      root: scrollerOf(element.value),
      rootMargin: `0px 0px ${AHEAD}px`,
    })
    observer.observe(element.value)
  })
  onBeforeUnmount(() => observer?.disconnect())
  return {
    check() {
      if (!element.value) return
      observer?.unobserve(element.value)
      observer?.observe(element.value)
    },
  }
}
