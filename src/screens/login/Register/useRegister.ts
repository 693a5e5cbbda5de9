/*
 * Checks the form, registers the phone, begins a session with the token that comes back and then
 * looks up the customers behind it. A single customer is selected at once, while several wait in
 * `customerList` until the user picks one. Both ways end in `onConfirmCustomer`, which stores the
 * customer and enters the mall.
 */
import { toast } from '@/core/feedback'
import { $lang } from '@/core/lang'
import { $qiv } from '@/core/qiv'
import { read, write } from '@/core/request'
import { $auth } from '@/core/session'
import { settings } from '@/core/settings'
import { begin, useAction, useScreen } from '@/shell/screen'
import { enterMall, entryKinds } from '@/shell/storeEntry'
import { reactive, ref } from 'vue'
import { beginSession } from '../signIn'
import { useVerification } from '../useVerification'

export interface OlderCustomer {
  Id: string
  ContactsId: string
  CustomerType: number
  CustomerName: string
}

/** Registers a phone with the older customer services, and selects its customer. */
export function useRegister(path?: string) {
  const register = reactive({
    phone: '',
    validcode: '',
    name: '',
    password: '',
    confirmpassword: '',
    contactsname: '',
    areaid: settings.VUE_APP_REGISTER_AREA_ID,
    address: '',
  })
  useScreen({ holdsWork: () => true })
  const { isBusy: isLoging, run } = useAction()
  /** Several of them wait for the user's choice. */
  const customerList = ref<OlderCustomer[]>([])
  const verification = useVerification(
    async (phone) => (await read('/clientapi_customer/Login/SendRegisterPhoneMessage', { phone })).success,
  )

  // Pairs each check with its message and takes the first that fails, so the order of the rows is
  // the order in which faults are told. A password of five characters that also differs from its
  // repetition is told about its length only.
  const firstFault = () =>
    [
      [$qiv.ValidatePhone(register.phone, 1), $lang.Login.ErrorPhoneTip],
      [register.validcode.length === 6, '验证码输入错误'],
      [register.name, $lang.Login.ErrorNameTip],
      [register.address, $lang.Login.AddressTip],
      [register.contactsname, $lang.Login.ContactsTip],
      [register.password.length >= 6 && register.password.length <= 15, '请输入6~15位密码'],
      [register.password === register.confirmpassword, '两次密码输入不同'],
    ].find(([isRight]) => !isRight)?.[1] as string | undefined

  async function getCustomers() {
    const isWanted = begin()
    const answer = await read<OlderCustomer[] | null>('/api_customers/Customer/GetByContact')
    if (!answer.success || !isWanted()) return
    const customers = answer.data ?? []
    // With several customers the action ends here and the session stays open; the user's choice
    // starts a new one through `onSelectedCustomer`.
    if (customers.length > 1) customerList.value = customers
    else if (customers.length) await onConfirmCustomer(customers[0])
    else {
      // The session begun by `signUp` is of no use without a customer, so it is ended again.
      $auth.removeLoginDatas()
      toast($lang.Login.ErrorCustomerTip)
    }
  }

  async function onConfirmCustomer({ Id, ContactsId, CustomerType }: OlderCustomer) {
    const isWanted = begin()
    const { success } = await read('/clientapi_contacts/Contacts/SelectCustomer', { customerid: Id })
    if (!success || !isWanted()) return
    // The customer is stored only once the server has accepted the choice, and before the mall is
    // entered.
    $auth.setCustomerType(CustomerType)
    $auth.setLoginDatas({ CustomerId: Id, ContactsId })
    // The older services know no divisions; without one the mall has nothing to show.
    await enterMall({ ...entryKinds.login, path })
  }

  async function signUp(isWanted: () => boolean) {
    const { success, data } = await write<{ AccessToken: string; UserId: string }>(
      '/clientapi_customer/Login/Register',
      register,
    )
    if (!isWanted()) return
    if (!success || !data) return $auth.removeLoginDatas()
    // This has to come first: it removes the data of the former session, and would take the user
    // id with it if that were stored earlier.
    beginSession(data.AccessToken)
    $auth.setLoginPhone(register.phone)
    $auth.setUserId(data.UserId)
    await getCustomers()
  }

  async function onRegister() {
    const fault = firstFault()
    if (fault) toast(fault)
    else await run(signUp)
  }
  const onSelectedCustomer = (customer: OlderCustomer) => run(() => onConfirmCustomer(customer))

  return { register, isLoging, customerList, verification, onRegister, onSelectedCustomer }
}
