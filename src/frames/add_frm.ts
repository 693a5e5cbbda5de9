/*
 * Moves a line down from 17% to 51% of the window's height, a pixel per step, and over again; on
 * iOS it stays still.
 */
import { onReady, part } from './frame'

const FRAME = 1000 / 60

onReady((phone) => {
  if (phone.systemType === 'ios') return document.body.classList.add('still')
  const line = part('line')
  const [from, to] = [0.17, 0.51].map((share) => Math.round(innerHeight * share))
  let top = from
  line.hidden = false
  setInterval(() => {
    top = top >= to ? from : top + 1
    line.style.transform = `translateY(${top}px)`
  }, FRAME)
})
