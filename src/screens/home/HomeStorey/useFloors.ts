import { usePagedList, type LoadedPage } from '@/core/usePagedList'
import { activity } from '@/remotes/activityUtils'
import { reactive } from 'vue'
import { ask, firstFloors, floorsPage } from '../firstContent'
import { newFloors, openFloor, type FloorRecord, type HomeFloor } from './floors'

const endOf = (id?: string) => (id ? activity.getActivityWithId(id)[id]?.activityInfo.countdownEndTime : undefined)
const open = (record: FloorRecord): HomeFloor =>
  reactive(openFloor(record, record.showType === 3 ? endOf(record.secKillActivityId) : undefined))

/** The floors of `Home`, ten at a time, still without their goods. */
export function useFloors() {
  let activities = Promise.resolve()
  const list = usePagedList<HomeFloor>(async ({ page }): Promise<LoadedPage<HomeFloor> | undefined> => {
    await activities
    const answer = await ask<FloorRecord[]>(page === 1 ? firstFloors : floorsPage(page))
    if (!answer.success) return undefined
    const records = answer.data ?? []
    const held = page === 1 ? [] : list.items.value
    const items = newFloors<FloorRecord>(held, records).map(open)
    return { items, hasNext: records.length > 0 && held.length + items.length < (answer.count ?? 0) }
  })

  return {
    list,
    refresh() {
      activities = activity.checkAndUpdateActivity()
      return list.reload(true)
    },
  }
}
