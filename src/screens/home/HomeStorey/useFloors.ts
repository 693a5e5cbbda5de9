import { readAtOnce } from '@/core/request'
import { usePagedList } from '@/core/usePagedList'
import { activity } from '@/remotes/activityUtils'
import { reactive } from 'vue'
import { newFloors, openFloor, type FloorRecord, type HomeFloor } from './floors'

const endOf = (id?: string) => id ? activity.getActivityWithId(id)[id]?.activityInfo.countdownEndTime : undefined

/** The floors of `Home`, ten at a time, still without their goods. */
export function useFloors() {
  const list = usePagedList<HomeFloor>(async ({ page }) => {
    const answer = await readAtOnce<FloorRecord[]>('/query/content/homepage-storey', { PageIndex: page, PageSize: 10, TerminalType: 1, terminalType: 1 })
    if (!answer.success) return undefined
    const held: FloorRecord[] = page === 1 ? [] : list.items.value
    const records = answer.data ?? []
    const items = newFloors(held, records).map((record) => reactive(openFloor(record, record.showType === 3 ? endOf(record.secKillActivityId) : undefined)))
    return { items, hasNext: records.length > 0 && held.length + items.length < (answer.count ?? 0) }
  })

  return {
    list,
    async refresh() {
      await activity.checkAndUpdateActivity()
      await list.reload()
    },
  }
}
