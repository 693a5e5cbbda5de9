import { $qiv } from '@/core/qiv'
import { read } from '@/core/request'
import { $auth } from '@/core/session'
import { $store } from '@/core/store'
import { ref, shallowRef } from 'vue'
import { insideHostApp } from '../hostApp'
import { isSignInDue, type SignInTaskInfo } from '../SignInDialog/signDays'

export type Greeting = { name: 'password' | 'manager' } | { name: 'signIn'; info: SignInTaskInfo }

/** An account without a password of its own is asked for one, where it has just come into the app. */
const passwordRequest = (): Greeting | undefined => {
  const isWanted =
    !$store.istouristmode &&
    $auth.getResetPassoword() === 'false' &&
    !insideHostApp() &&
    $qiv.routerHistory[0]?.href !== 'Home'
  return isWanted ? { name: 'password' } : undefined
}

async function managerInvitation(): Promise<Greeting | undefined> {
  const answer = await read<boolean>('/query/person/customer/is-show-dialog')
  return answer.success && answer.data ? { name: 'manager' } : undefined
}

async function signInReminder(contact?: Promise<void>): Promise<Greeting | undefined> {
  await contact
  const answer = await read<SignInTaskInfo | null>('/query/signintask/signtask/pop-up')
  return answer.success && answer.data && isSignInDue(answer.data) ? { name: 'signIn', info: answer.data } : undefined
}

/**
 * What greets the user on `Home`, one thing at a time and always in the same order. Whoever goes on to another tab
 * doesn't want to be held up: the rest isn't shown any more.
 */
export function useGreetings() {
  const greeting = shallowRef<Greeting>()
  /** From here on there may be adverts. */
  const greeted = ref(false)
  let closed = () => {}

  return {
    greeting,
    greeted,
    /** The reminder of the sign-in leaves the way to the store's contact first. */
    async greet(contact?: Promise<void>) {
      const waiting = [passwordRequest(), managerInvitation(), signInReminder(contact)]
      for (const pending of waiting) {
        const next = await pending
        if (greeted.value) return
        if (!next) continue
        greeting.value = next
        await new Promise<void>((resolve) => {
          closed = resolve
        })
        greeting.value = undefined
      }
      greeted.value = true
    },
    nextGreeting: () => closed(),
    endGreetings() {
      greeted.value = true
      greeting.value = undefined
    },
  }
}
