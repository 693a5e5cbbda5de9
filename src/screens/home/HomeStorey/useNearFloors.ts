import { viewport } from '@/core/viewport'
import { onBeforeUnmount, watch } from 'vue'
import { goodsGroups, isFixed, type HomeFloor } from './floors'
import { loadFixed, loadGoods } from './floorGoods'

const AROUND = 200
/** What stands so far below the screen when it is first looked at is loaded at once. */
const BELOW = 450

interface Place {
  scroller: HTMLElement | null
  /** Holds the floors' elements in their order. */
  box: HTMLElement | null
  floors: HomeFloor[]
}

/** Loads the goods of floors as they come near the screen. */
export function useNearFloors(place: () => Place) {
  let observer: IntersectionObserver | undefined
  let resting: ReturnType<typeof setTimeout> | undefined

  /** Anew for each page of floors: whoever is near already is reported again. */
  function look() {
    observer?.disconnect()
    const { scroller, box, floors } = place()
    if (resting || !scroller || !box) return
    const groups = new Map<Element, HomeFloor[]>()
    observer = new IntersectionObserver(
      (reports) =>
        reports.forEach(({ target, boundingClientRect }) => {
          const group = groups.get(target)!
          if (isFixed(group[0])) void loadFixed(group[0])
          else if (boundingClientRect.top < viewport.height + BELOW) void loadGoods(group)
        }),
      { root: scroller, rootMargin: `${AROUND}px` },
    )
    // The first of a group comes near before the others. They are watched for those who jump over it.
    for (const group of [...goodsGroups(floors), ...floors.filter(isFixed).map((floor) => [floor])]) {
      for (const floor of group) {
        const element = box.children[floors.indexOf(floor)]
        groups.set(element, group)
        observer.observe(element)
      }
    }
  }

  watch(() => Object.values(place()), look, { flush: 'post' })
  onBeforeUnmount(() => {
    observer?.disconnect()
    clearTimeout(resting)
  })

  return {
    pause(ms: number) {
      observer?.disconnect()
      clearTimeout(resting)
      resting = setTimeout(() => {
        resting = undefined
        look()
      }, ms)
    },
  }
}
