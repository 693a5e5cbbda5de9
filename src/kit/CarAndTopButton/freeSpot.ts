const [STEP, FAR] = [12, 96]
const WANTED = 'button, input, .price'

/** Whether a circle lies over nothing that is read to the cent or tapped. */
function isFree(x: number, y: number, radius: number) {
  const edge = [-radius, 0, radius]
  return edge.every((dx) => edge.every((dy) => !document.elementFromPoint(x + 0.7 * dx, y + 0.7 * dy)?.closest(WANTED)))
}

/** How far a hidden button of this place moves up or down to cover neither a price nor a control; 0 if it can't. */
export function freeSpot({ left, top, width }: DOMRect, goesUp: boolean): number {
  const radius = width / 2
  for (let away = 0; away <= FAR; away += STEP) {
    for (const shift of goesUp ? [-away, away] : [away])
      if (isFree(left + radius, top + radius + shift, radius)) return shift
  }
  return 0
}
