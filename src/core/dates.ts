import dayjs, { type ConfigType, type Dayjs } from 'dayjs'

export const Format_DateTime = 'YYYY-MM-DD HH:mm:ss'
export const Format_Date = 'YYYY-MM-DD'

/** Server dates are texts that browsers read differently; the date library reads them all alike. */
export const parseDate = (value: ConfigType): Dayjs => dayjs(value)
/** The present time without a value; nothing for one that is no date. */
export function formatDate(value?: ConfigType, pattern = Format_DateTime) {
  const date = dayjs(value)
  return date.isValid() ? date.format(pattern) : ''
}
/** From the earlier to the later, in ms; 0 when either is missing. */
export const changeTime = (later?: ConfigType, earlier?: ConfigType) =>
  later && earlier ? dayjs(later).diff(dayjs(earlier)) : 0
export const getCurrentTime = () => formatDate()

/** 2024-05-01 08:30:00 as 2024.05.01, as 08:30:00, or with both. */
export function _setTimeStr(text: string | undefined, mode: 'date' | 'time' | 'dateAndTime') {
  if (!text) return ''
  const dotted = text.replaceAll('-', '.')
  if (mode === 'dateAndTime') return dotted
  const [date, time = ''] = dotted.split(' ')
  return mode === 'date' ? date : mode === 'time' ? time : undefined
}
