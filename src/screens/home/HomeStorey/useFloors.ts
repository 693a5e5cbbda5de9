/*
 * Turns the server's floor records into reactive floors, page by page, through `usePagedList`. A
 * refresh notes the floors shown, starts an update of the activities and reloads; the page loader
 * waits for that update, then gives each new floor the goods its predecessor had. The loaders of
 * goods later change these same objects, which is why each is made reactive.
 */
import { usePagedList, type LoadedPage } from '@/core/usePagedList'
import { activity } from '@/remotes/activityUtils'
import { reactive } from 'vue'
import { ask, firstFloors, floorsPage } from '../firstContent'
import { keepGoods, newFloors, openFloor, type FloorRecord, type HomeFloor } from './floors'

const endOf = (id?: string) => (id ? activity.getActivityWithId(id)[id]?.activityInfo.countdownEndTime : undefined)
const open = (record: FloorRecord) =>
  openFloor(record, record.showType === 3 ? endOf(record.secKillActivityId) : undefined)

/** The floors of `Home`, ten at a time. Their goods come later: see `useNearFloors`. */
export function useFloors() {
  let activities = Promise.resolve()
  let former: HomeFloor[] = []
  const list = usePagedList<HomeFloor>(async ({ page }): Promise<LoadedPage<HomeFloor> | undefined> => {
    // Seckill floors take their end time from the activities, so these must be up to date before a
    // floor is opened.
    await activities
    const answer = await ask<FloorRecord[]>(page === 1 ? firstFloors : floorsPage(page))
    if (!answer.success) return undefined
    const records = answer.data ?? []
    const held = page === 1 ? [] : list.items.value
    const items = newFloors<FloorRecord>(held, records).map((record) =>
      reactive(
        keepGoods(
          open(record),
          former.find(({ id }) => id === record.id),
        ),
      ),
    )
    // With 20 floors held and a count of 25, a page of 5 new ones ends the list. An empty page
    // ends it whatever the count says.
    return { items, hasNext: records.length > 0 && held.length + items.length < (answer.count ?? 0) }
  })

  return {
    list,
    /** What is shown stays until the new floors are there. */
    refresh() {
      former = list.items.value
      activities = activity.checkAndUpdateActivity()
      return list.reload()
    },
  }
}
