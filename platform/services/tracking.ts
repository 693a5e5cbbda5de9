/*
 * Appends posted tracking records to one remembered list, which `trackedRecords` reads; a body
 * must be an array.
 */
import { Refusal, serveOpen } from '../services.ts'
import { remember } from '../world/memory.ts'

const records = remember<Record<string, unknown>[]>(() => [])
export const trackedRecords = () => records()

serveOpen({
  'POST /api/burial/burial/add': ({ body }) => {
    if (!Array.isArray(body)) throw new Refusal('埋点数据格式不正确')
    records().push(...body)
    return true
  },
})
