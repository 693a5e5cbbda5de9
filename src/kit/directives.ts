import type { Directive } from 'vue'

const AFTER_INSERT = 600
const AFTER_UPDATE = 200

/** On a field, or around one: tells the page where it ends, so that the keyboard doesn't cover it. */
export const autoFixed: Directive<HTMLElement> = {
  mounted(element) {
    const field = element.matches('input, textarea') ? element : element.querySelector('input, textarea')
    field?.addEventListener('focus', () =>
      page.onPageFocus?.(page.getParentUtil(element, 'iscroll'), page.getOffsetTop(element) + element.offsetHeight),
    )
  },
}

const fillParent = (element: HTMLElement, delay: number) =>
  void setTimeout(() => {
    element.style.minHeight = `${element.parentElement?.clientHeight ?? 0}px`
  }, delay)

/** At least as high as its parent, once that has come to rest. */
export const autoSize: Directive<HTMLElement> = {
  mounted: (element) => fillParent(element, AFTER_INSERT),
  updated: (element) => fillParent(element, AFTER_UPDATE),
}
