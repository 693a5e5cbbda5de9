/*
 * Runs `useGreetings` against canned answers and checks which greeting stands when, and that
 * `greeted` turns true only at the end or when the user goes on.
 */
import { $qiv } from '@/core/qiv'
import { $auth } from '@/core/session'
import { beforeEach, expect, it, vi } from 'vitest'
import { useGreetings } from './useGreetings'

/**
 * `vi.mock` is lifted above the imports, so what its factory refers to has to be hoisted as well.
 */
const answers = vi.hoisted(() => ({ current: {} as Record<string, unknown> }))
vi.mock('@/core/request', async (original) => ({
  ...(await original<object>()),
  // A path without an entry counts as refused, so emptying `answers.current` turns every request
  // down.
  read: async (path: string) =>
    path in answers.current ? { success: true, data: answers.current[path] } : { success: false },
}))

const manager = '/query/person/customer/is-show-dialog'
const signIn = '/query/signintask/signtask/pop-up'
const task = { taskType: 1, taskDays: 7, currentDay: 3, signDays: 2, currentTaskName: '签到', awardDetails: [] }
const settled = () => new Promise((done) => setTimeout(done))

// The starting point lets all three greetings come; each test takes away what it needs.
beforeEach(() => {
  localStorage.clear()
  sessionStorage.clear()
  $qiv.routerHistory = []
  $auth.setResetPassoword(false)
  answers.current = { [manager]: true, [signIn]: task }
})

it('greets one at a time, always in the same order, and leaves adverts for the end', async () => {
  const { greeting, greeted, greet, nextGreeting } = useGreetings()
  void greet()
  for (const name of ['password', 'manager', 'signIn']) {
    await settled()
    expect([greeting.value?.name, greeted.value]).toEqual([name, false])
    nextGreeting()
  }
  await settled()
  expect([greeting.value, greeted.value]).toEqual([undefined, true])
})

it('holds nobody up who has gone on to another tab', async () => {
  const { greeting, greeted, greet, endGreetings } = useGreetings()
  void greet()
  await settled()
  // `nextGreeting` is not called: ending must clear the greeting on screen by itself.
  endGreetings()
  await settled()
  expect([greeting.value, greeted.value]).toEqual([undefined, true])
})

it.each([
  ['has a password of its own', () => $auth.setResetPassoword(true)],
  ["came through a partner's app", () => sessionStorage.setItem('isBlood', '1')],
  [
    'has only changed the store',
    () => {
      // With `Home` first in the history, the account hasn't just come into the app.
      $qiv.routerHistory = [{ href: 'Home', attrs: {} }]
    },
  ],
])('asks no account for a password that %s, and skips what the server refuses', async (_, prepare) => {
  prepare()
  answers.current = {}
  const { greeting, greeted, greet } = useGreetings()
  // Can be awaited here only because nothing is shown; a greeting would hold it until
  // `nextGreeting`.
  await greet()
  expect([greeting.value, greeted.value]).toEqual([undefined, true])
})
