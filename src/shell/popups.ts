import type { PageEntry } from './stack/stack'

/** What stands over a page until it is closed: a pop-up, a sheet, a question. */
export interface OpenPopup {
  /** The page that opened it and takes it along when it goes. Without one it belongs to the app. */
  page?: PageEntry
  close(): void
  /** Closes it for a user who goes back, as its own cancelling side does; absent: as `close`. */
  cancel?(): void
  /** It must be answered, so a way back leaves it open. */
  mustAnswer?: boolean
}

let open: OpenPopup[] = []

/** Until then nobody has seen a pop-up that has just opened. */
const SEEN = 400
let openedAt = -SEEN

/** Whether a tap at this time was meant for what lay there before: a busy phone opens a pop-up late. */
export const precedesPopup = (time: number) => time < openedAt + SEEN

/** An open pop-up is known here until the given function is called. */
export function addPopup(popup: OpenPopup): () => void {
  open.push(popup)
  openedAt = performance.now()
  return () => {
    open = open.filter((other) => other !== popup)
  }
}

export const closePopupsOf = (page: PageEntry) =>
  open.filter((popup) => popup.page === page).forEach((popup) => popup.close())

export const closeOpenPopups = () => open.filter(({ mustAnswer }) => !mustAnswer).forEach((popup) => popup.close())

const topmost = (page?: PageEntry) => open.findLast((popup) => !popup.page || popup.page === page)

export const hasPopup = (page?: PageEntry) => !!topmost(page)

/** A way back is meant for the topmost pop-up that the user sees on this page. Whether there was one. */
export function backToPage(page?: PageEntry): boolean {
  const last = topmost(page)
  if (last && !last.mustAnswer) (last.cancel ?? last.close)()
  return !!last
}
