import { Format_Date, formatDate } from '@/core/dates'
import { localCache } from '@/core/localCache'

export interface SignTask {
  day: number
  isFinished: boolean
  awardType: number
  awardValue: number | string
}
export interface SignInTaskInfo {
  taskType: number
  taskDays: number
  currentDay: number
  signDays: number
  currentTaskName: string
  awardDetails: SignTask[]
}

const KEY = 'lastSignDate'
const today = () => formatDate(undefined, Format_Date)

/** The reminder comes once a day, and only while the task runs. */
export const isSignInDue = ({ currentDay, taskDays }: SignInTaskInfo) =>
  currentDay <= taskDays && localCache.getText(KEY) !== today()
export const noteSignIn = () => localCache.setLocal(KEY, today())

const MOST = 10

/**
 * Ten days at most: those around today, and the last one, which has the largest award. Undefined stands for the days
 * left out.
 */
export function shownDays({ awardDetails: all, currentDay, taskDays }: SignInTaskInfo): (SignTask | undefined)[] {
  if (all.length <= MOST) return all
  if (taskDays - currentDay <= 2) return all.slice(-MOST)
  const end = Math.max(currentDay, MOST - 2)
  return [...all.slice(end - MOST + 2, end), undefined, all.at(-1)]
}

export function awardText({ awardType, awardValue }: SignTask) {
  const sign = { 1: '+', 2: '¥' }[awardType] ?? 'x'
  return sign + (typeof awardValue === 'string' && awardValue.length > 3 ? `${awardValue.slice(0, 3)}...` : awardValue)
}
