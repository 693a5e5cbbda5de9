/*
 * Holds the state of the application form and the actions on it. A refused application and the
 * account's stores are loaded in the background, while the form already stands with empty values.
 * Submitting checks the form, builds the data from it, sends it and moves on to the audit screen
 * only when the application is known to be there.
 */
import { toast } from '@/core/feedback'
import { $qiv } from '@/core/qiv'
import { read } from '@/core/request'
import { $auth, type Division } from '@/core/session'
import { _go } from '@/shell/navigation'
import { useAction, useScreen } from '@/shell/screen'
import { reactive, ref } from 'vue'
import { lookAround } from '../touristVisit'
import {
  emptyBasic,
  emptyChoice,
  emptyLicences,
  readApplication,
  registerData,
  type StoredApplication,
} from './application'
import { useDuplicates } from './duplicates'
import { firstFault } from './rules'
import { findStores, submission, UNDER_REVIEW } from './submission'

/** A store's application for a mall: a new one, or the refused one of `userId`. */
export function useApplication(division?: Division, userId?: string) {
  // Its parts are replaced whole on a change of type, so read them through the form: a reference
  // kept to an old part no longer follows it.
  const form = reactive({
    choice: emptyChoice(),
    basic: emptyBasic(),
    licences: emptyLicences(),
    closedTypes: [] as number[],
  })
  /** Another number, another set of licences: their part of the form begins anew. */
  const round = ref(0)
  const message = ref('')
  const phone = ref($auth.getLoginPhone())
  const hasStores = ref(false)
  const { same, checkFlag } = useDuplicates()

  function changeType(isOther = false) {
    if (isOther) form.basic = emptyBasic()
    form.licences = emptyLicences()
    round.value++
  }

  async function loadRefused() {
    $qiv.openLoading()
    const answer = await read<StoredApplication | null>('/query/person/account/customer-register-info', { userId })
    $qiv.clearLoading()
    if (!answer.success || !answer.data) return
    Object.assign(form, readApplication(answer.data))
    message.value = answer.data.message ?? ''
    phone.value = answer.data.phone ?? phone.value
    round.value++
  }
  if (userId) void loadRefused()

  // Not awaited: the flag stays false until the answer comes, and also when the lookup fails.
  void findStores(division?.id).then((stores) => {
    hasStores.value = !!(stores?.toReviewStoreList?.length || stores?.authorStoreList?.length)
  })

  useScreen({ holdsWork: () => true })
  const { isBusy: isVisiting, run: runVisit, drop: dropVisit } = useAction()
  const visit = () => runVisit(async (isWanted) => division && lookAround(division, isWanted))

  // Made once for each use of the form, because it remembers a sending whose answer was lost. Made
  // anew at every tap, it would send again instead of looking up first.
  const send = submission((subject) => {
    same.value = subject
  })
  const { isBusy: isSending, run } = useAction()
  const submit = () =>
    run(async (isWanted) => {
      const fault = firstFault(form.choice, form.basic, form.licences, form.closedTypes)
      if (fault) return toast(fault)
      // Comes after the check, so that a form with a fault leaves a running visit alone.
      dropVisit()
      const application = registerData(form.choice, form.basic, form.licences, {
        divisionId: division?.id ?? '',
        phone: phone.value,
        userId,
      })
      if (!(await send(application, isWanted))) return
      toast('提交成功')
      // The success is told even to somebody who has left meanwhile, but only one who is still
      // here is taken to the next screen.
      if (isWanted()) await _go('StoreAudit', { status: UNDER_REVIEW, division })
    })

  return { form, round, message, hasStores, same, checkFlag, changeType, isSending, submit, isVisiting, visit }
}
