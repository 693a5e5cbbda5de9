import { provideHooks } from '@/core/appHooks'
import type { DialogOptions } from '@/core/feedback'
import { computed, shallowReactive } from 'vue'
import { addPopup } from './popups'
import { top, type PageEntry } from './stack/stack'

export interface Question extends DialogOptions {
  key: number
  page?: PageEntry
  isAlert: boolean
  isOpen: boolean
  answer(agreed: boolean): void
}

/** In the order in which they were asked. One that is answered stays until it is out of sight. */
export const questions = shallowReactive<Question[]>([])

/** The one that is shown, or is just fading: the next waits for it, and those of covered pages wait there. */
export const shownQuestion = computed(() => questions.find(({ page }) => !page || page === top()))

export function forgetQuestion(question: Question) {
  if (!question.isOpen) questions.splice(questions.indexOf(question) >>> 0, 1)
}

let keys = 0

function ask(options: DialogOptions, isAlert: boolean): Promise<boolean> {
  const page = options.mustAnswer ? undefined : ((options.page as PageEntry | undefined) ?? top())
  if (page?.leaving) return Promise.resolve(false)
  return new Promise((resolve) => {
    const question: Question = shallowReactive({ ...options, key: ++keys, page, isAlert, isOpen: true, answer })
    const forget = addPopup({ page, mustAnswer: options.mustAnswer, close: () => answer(false) })
    questions.push(question)

    function answer(agreed: boolean) {
      if (!question.isOpen) return
      const isShown = shownQuestion.value === question
      question.isOpen = false
      forget()
      if (!isShown) forgetQuestion(question)
      resolve(agreed)
    }
  })
}

/** Lets the core ask the user. */
export const initQuestions = () => provideHooks({ ask })
