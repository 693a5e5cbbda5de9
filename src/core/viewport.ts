import { reactive } from 'vue'

/** The page's own size: on a desktop it stands in the middle at a phone's width. */
export const viewport = reactive({ width: 0, height: 0, left: 0 })

const WIDEST = 480

/** Everything is drawn in a page 7.5rem wide. */
export function followViewport() {
  const measure = () => {
    viewport.width = Math.min(window.innerWidth, WIDEST)
    viewport.height = window.innerHeight
    viewport.left = (window.innerWidth - viewport.width) / 2
    document.documentElement.style.fontSize = `${viewport.width / 7.5}px`
  }
  measure()
  window.addEventListener('resize', measure)
}

/** Pixels of a length that a design of 750 units gives. */
export const units = (length: number) => (length * viewport.width) / 750
