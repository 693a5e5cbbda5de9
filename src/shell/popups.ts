const open = new Set<() => void>()

/** An open pop-up leaves its way to close here, and takes it back when it has closed. */
export const openPopups = {
  add: (close: () => void) => void open.add(close),
  remove: (close: () => void) => void open.delete(close),
}

export const closeOpenPopups = () => [...open].forEach((close) => close())
/** The same, as screens know it. */
export const $closeAllPopUpBox = closeOpenPopups
