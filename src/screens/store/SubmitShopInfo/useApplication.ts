import { $isDorv } from '@/core/brand'
import { toast } from '@/core/feedback'
import { $qiv } from '@/core/qiv'
import { read, write } from '@/core/request'
import { $auth, type Division } from '@/core/session'
import { _go } from '@/shell/navigation'
import type { StoreListResult } from '@/shell/storeEntry'
import { reactive, ref } from 'vue'
import { useEntry } from '../useEntry'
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

const SAME_STORE = 80008

/** A store's application for a mall: a new one, or the refused one of `userId`. */
export function useApplication(division?: Division, userId?: string) {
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

  async function findStores() {
    const answer = await read<StoreListResult>('/query/person/account/account-customer-infos', {
      divisionId: division?.id,
      phone: $isDorv ? $auth.getLoginPhone() : '',
    })
    hasStores.value =
      answer.success && !!(answer.data?.toReviewStoreList?.length || answer.data?.authorStoreList?.length)
  }
  void findStores()

  const { busy, enter } = useEntry()
  const submit = () =>
    enter(async () => {
      const fault = firstFault(form.choice, form.basic, form.licences, form.closedTypes)
      if (fault) return toast(fault)
      const record = registerData(form.choice, form.basic, form.licences, {
        divisionId: division?.id ?? '',
        phone: phone.value,
        userId,
      })
      const check = await write('/query/person/customer/create-customer-check-v2', record)
      if (!check.success) {
        if (Number(check.code) === SAME_STORE) same.value = check.msg ?? ''
        return
      }
      const sent = await write('/usecase/person/customer-register/supp-customer-info', record)
      if (!sent.success) return
      toast('提交成功')
      await _go('StoreAudit', { status: 1, division })
    })

  return { division, form, round, message, hasStores, same, checkFlag, changeType, busy, submit }
}
