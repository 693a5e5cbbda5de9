import { readAtOnce, type ResponseEnvelope } from '@/core/request'
import { sameStore } from '@/core/session'

type Question = readonly [path: string, params?: Record<string, unknown>]

const advertsAt = (Position: number): Question => ['/query/content/advertisement/list', { TerminalType: 1, Position }]
export const floorsPage = (PageIndex: number): Question => [
  '/query/content/homepage-storey',
  { PageIndex, PageSize: 10, TerminalType: 1, terminalType: 1 },
]

/** What `Home` begins with, the most wanted first. */
export const firstFloors = floorsPage(1)
export const topAdverts = advertsAt(1)
export const navigation: Question = ['/query/content/navigation/list', { terminalType: 1 }]
export const middleAdverts = advertsAt(2)
export const menuSwitches: Question = ['/query/basics/customer-menu']

const underway = new Map<Question, { isHere: () => boolean; answer: Promise<ResponseEnvelope> }>()

/** Asks while the code of `Home` is still on its way. */
export function askEarly() {
  for (const question of [firstFloors, topAdverts, navigation, middleAdverts, menuSwitches])
    underway.set(question, { isHere: sameStore(), answer: readAtOnce(...question) })
}

/** The answer that is on its way already, once; after that a new one. */
export function ask<T>(question: Question): Promise<ResponseEnvelope<T>> {
  const early = underway.get(question)
  underway.delete(question)
  return early?.isHere() ? early.answer : readAtOnce<T>(...question)
}
