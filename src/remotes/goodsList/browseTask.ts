import { appHooks } from '@/core/appHooks'
import { pick } from 'es-toolkit'

/** Of a screen that was opened from a browse task. Its goods cards hand it on to the goods' own pages. */
export interface BrowseTask {
  isFromTask?: boolean
  taskId?: string
  /** How many goods are to be looked at; none: the task counts time. */
  commodityNum?: number
  taskType?: number
  activityId?: string
}

const fields = ['isFromTask', 'taskId', 'commodityNum', 'taskType', 'activityId'] as const

/** The task among a screen's attributes; nothing for a screen that a buyer has opened. */
export const browseTaskOf = (attrs: BrowseTask): BrowseTask | undefined =>
  attrs.isFromTask ? pick(attrs, fields) : undefined

/** A list that has been loaded to its end can't ask for more goods than it has. */
export const tellTaskOfEnd = (task: BrowseTask | undefined, count: number) => {
  if (task?.commodityNum) appHooks.updateTaskNumber(task, count)
}
