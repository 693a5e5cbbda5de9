/*
 * Loads a store's receiving address into a form, saves it and then enters the store. Loading
 * starts as soon as the composable is called. Saving checks the record first, and only a confirmed
 * write leads on to `switchStore`.
 */
import { $qiv } from '@/core/qiv'
import { readAs, writeAs } from '@/core/request'
import { toast } from '@/core/feedback'
import { useAction, useScreen } from '@/shell/screen'
import { switchStore, type StoreEntry } from '@/shell/storeEntry'
import { ref } from 'vue'
import { emptyRecord, whatIsMissing, type AddressRecord } from './addressRules'

/** Asks with the token of the store that is being entered: until that is done, the session has another one. */
export function useAddressForm(entry: StoreEntry) {
  const record = ref(emptyRecord())

  async function load() {
    $qiv.openLoading()
    const answer = await readAs<Partial<AddressRecord> | null>(entry.token, '/query/person/customer/recieve-address', {
      customerId: entry.store.id,
    })
    $qiv.clearLoading()
    // The empty record stays in place then, and it asks for no licences.
    if (!answer.success || !answer.data) return
    const { businessLicenseImageUrl, medicalInstitutionLicenseImageUrl } = answer.data
    // A null in the answer overrides the defaults, so both picture lists are turned back into
    // arrays. A missing `isSubCustomer` becomes false here, not the default true, which brings the
    // licence rules into force.
    record.value = {
      ...emptyRecord(),
      ...answer.data,
      isSubCustomer: !!answer.data.isSubCustomer,
      businessLicenseImageUrl: businessLicenseImageUrl ?? [],
      medicalInstitutionLicenseImageUrl: medicalInstitutionLicenseImageUrl ?? [],
    }
  }
  void load()

  useScreen({ holdsWork: () => true })
  const { isBusy, run } = useAction()
  const save = () =>
    run(async (isWanted) => {
      const missing = whatIsMissing(record.value)
      toast(missing)
      if (missing) return false
      const saved = await writeAs<boolean>(entry.token, '/usecase/person/customer/edit-receive-address', record.value)
      // `isWanted` is asked after the write, since the user may have moved on while it ran.
      return saved.success && saved.data === true && isWanted() && switchStore(entry, isWanted)
    })
  return { record, isBusy, save }
}
