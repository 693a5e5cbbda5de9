/*
 * Keeps a module-wide pool of named handlers and runs some of them when the phone reports a
 * resume. Adding fills the end of the pool, and a resume takes from that end, so one-shot handlers
 * get their turn one resume at a time.
 */
import { phone } from './NativeBridge'
import { quietly } from './page'

interface ResumeHandler {
  name: string
  cb: (report?: unknown) => void
  isAllRegister: boolean
}

/** Who acts when the app comes back: the latest handler first, then all that stay. One-shot handlers act once. */
let pool: ResumeHandler[] = []

function onResume(report: unknown) {
  const latest = pool.at(-1)
  if (!latest) return console.warn('未在事件池中找到注册的事件')
  const staying = pool.slice(0, -1).filter(({ isAllRegister }) => isAllRegister)
  // Set before any handler runs, so that a one-shot handler can register its own name again. From
  // one-shot A, staying B and one-shot C, a resume runs C and B and leaves A and B.
  pool = pool.slice(0, -1)
  if (latest.isAllRegister) pool.push(latest)
  for (const { cb } of [latest, ...staying]) quietly(() => cb(report))
}

export function addResumeEvent({ name, cb, isAllRegister = false }: Partial<ResumeHandler>) {
  if (!name || typeof cb !== 'function') return console.warn('请提供合法的参数')
  if (pool.some((handler) => handler.name === name)) return console.warn(`当前事件 ${name} 已经注册`)
  if (!pool.length) quietly(() => phone()?.onEngineEvent('resume', onResume))
  pool.push({ name, cb, isAllRegister })
}

export function removeResumeEvent(name?: string) {
  if (!name) return console.warn('未提供事件名称,事件清除失败')
  pool = pool.filter((handler) => handler.name !== name)
}

export const resumeEvent = { addResumeEvent, removeResumeEvent }
