/*
 * Simulates returns to the app and checks which handlers run and in what order. The mocked phone
 * hands over the resume handler when an event is added to an empty pool; `resumed` then fires it
 * and yields the names that ran.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { addResumeEvent, removeResumeEvent } from './resumeEvents'

const ran: string[] = []
let resume = () => {}
const add = (name: string, isAllRegister = false) =>
  addResumeEvent({ name, isAllRegister, cb: () => void ran.push(name) })
const resumed = () => {
  resume()
  return ran.splice(0)
}

beforeEach(() => {
  vi.stubGlobal('phone', {
    onEngineEvent: (_name: string, handler: () => void) => {
      resume = handler
    },
  })
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  // Vitest runs the returned function after each test; the pool outlives a test and would leak
  // into the next.
  return () => ['appResume', 'buryingPoint', 'pay', 'mallPay'].forEach(removeResumeEvent)
})

it('the latest acts first, then all that stay; who acts once waits for its turn', () => {
  add('appResume', true)
  add('buryingPoint', true)
  add('pay')
  // The second `pay` is refused as a duplicate, so it doesn't run on the second resume.
  add('pay')
  expect([resumed(), resumed()]).toEqual([
    ['pay', 'appResume', 'buryingPoint'],
    ['buryingPoint', 'appResume'],
  ])
})

it('without anybody who stays, only the last acts', () => {
  add('pay')
  add('mallPay')
  expect([resumed(), resumed(), resumed()]).toEqual([['mallPay'], ['pay'], []])
})

it('a handler that fails keeps nobody else from acting', () => {
  add('appResume', true)
  addResumeEvent({
    name: 'pay',
    cb: () => {
      throw new Error('fault')
    },
  })
  expect(resumed()).toEqual(['appResume'])
})
