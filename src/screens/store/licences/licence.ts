import { formatDate } from '@/core/dates'

/** A licence as a form edits it, in place. Dates are texts: year, month and day joined by hyphens. */
export interface LicenceRecord {
  name: string
  imgList: string[]
  no: string
  time: string
  /** What the date picker shows. */
  currentDate: string | Date
  showPicker: boolean
  /** Valid without end. */
  checked: boolean
}

export const LONG_TERM = '2999-12-31'

export const dateParts = (date: string | Date) =>
  (date instanceof Date ? formatDate(date, 'YYYY-MM-DD') : date).split('-').filter(Boolean)

export function chooseDate(licence: LicenceRecord, parts: string[]) {
  const date = parts.join('-')
  Object.assign(licence, { currentDate: date, time: date, checked: date === LONG_TERM, showPicker: false })
}

export function setLongTerm(licence: LicenceRecord, on: boolean) {
  Object.assign(licence, { checked: on, time: on ? LONG_TERM : '' })
}
