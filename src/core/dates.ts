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
export const changeDate = (later?: ConfigType, earlier?: ConfigType) => changeTime(later, earlier) / 86_400_000
export const getCurrentTime = () => formatDate()

/** The date itself, the first of its month (1) or of its year (2). */
export function _getFomatDate(date?: ConfigType, mode?: number) {
  if (!date) return undefined
  const day = dayjs(date)
  return (mode === 1 ? day.startOf('month') : mode === 2 ? day.startOf('year') : day).format(Format_Date)
}

export interface TimeFilter {
  startTime?: string
  endTime?: string
  timeTag?: { name: string }
}

/** The span that a time filter stands for. */
export function _getDateTime({ startTime, endTime, timeTag }: TimeFilter) {
  const today = _getFomatDate(new Date())
  const spans: Record<string, string | undefined> = {
    本年: _getFomatDate(new Date(), 2),
    本月: _getFomatDate(new Date(), 1),
    今天: today,
  }
  const tag = timeTag?.name ?? ''
  return tag in spans
    ? { BeginTime: spans[tag], EntTime: today, dateText: tag }
    : { BeginTime: startTime, EntTime: endTime, dateText: `${startTime} ~ ${endTime}` }
}

/** 2024-05-01 08:30:00 as 2024.05.01, as 08:30:00, or with both. */
export function _setTimeStr(text: string | undefined, mode: 'date' | 'time' | 'dateAndTime') {
  if (!text) return ''
  const dotted = text.replaceAll('-', '.')
  if (mode === 'dateAndTime') return dotted
  const [date, time = ''] = dotted.split(' ')
  return mode === 'date' ? date : mode === 'time' ? time : undefined
}

/** 9:5:30 as ["09", "05", "30"]. */
export function _setTimerArr(text: string) {
  const parts = text.split(':')
  return parts.length === 3 ? parts.map((part) => part.padStart(2, '0')) : undefined
}
