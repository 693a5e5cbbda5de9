/** The field that is typed into, and where it lies: the soft keyboard must not cover it. */
let field: { area: HTMLElement; bottom: number; scroll: number; top: number } | undefined

export function onPageFocus(area: HTMLElement | undefined, bottom: number) {
  field = area && { area, bottom, scroll: area.scrollTop, top: page.getOffsetTop(area) }
}

export function onWindowResize(height: number, mode: 'blur' | 'focus') {
  if (!field) return
  const { area, bottom, scroll, top } = field
  if (mode === 'blur') {
    area.style.height = `${area.parentElement?.clientHeight ?? 0}px`
    area.scrollTop = scroll
  } else if (bottom + top >= height + scroll) {
    area.style.height = `${height - top}px`
    area.scrollTop = bottom - height + top
  }
}
