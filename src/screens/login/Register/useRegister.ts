import { toast } from '@/core/feedback'
import { $lang } from '@/core/lang'
import { $qiv } from '@/core/qiv'
import { getAction, postAction } from '@/core/request'
import { $auth } from '@/core/session'
import { settings } from '@/core/settings'
import { enterMall, roads } from '@/shell/storeEntry'
import { reactive, ref } from 'vue'
import { beginSession } from '../signIn'
import { useVerification } from '../useVerification'

/** The older services write their envelope with capitals. */
interface OlderAnswer<T> {
  IsSuccess?: boolean
  Msg?: string
  Data?: T
}
export interface OlderCustomer {
  Id: string
  ContactsId: string
  CustomerType: number
  CustomerName: string
}

const ask = async <T>(answer: Promise<unknown>): Promise<OlderAnswer<T>> =>
  ((await answer) as OlderAnswer<T> | undefined) ?? {}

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
  const isLoging = ref(false)
  /** Several of them wait for the user's choice. */
  const customerList = ref<OlderCustomer[]>([])
  const verification = useVerification(
    async (phone) =>
      !!(await ask(getAction('/clientapi_customer/Login/SendRegisterPhoneMessage', { phone }))).IsSuccess,
  )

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
    const { IsSuccess, Data: customers = [] } = await ask<OlderCustomer[]>(
      getAction('/api_customers/Customer/GetByContact'),
    )
    if (!IsSuccess) return
    if (customers.length > 1) customerList.value = customers
    else if (customers.length) await onConfirmCustomer(customers[0])
    else {
      $auth.removeLoginDatas()
      toast($lang.Login.ErrorCustomerTip)
    }
  }

  async function onConfirmCustomer({ Id, ContactsId, CustomerType }: OlderCustomer) {
    const { IsSuccess } = await ask(getAction('/clientapi_contacts/Contacts/SelectCustomer', { customerid: Id }))
    if (!IsSuccess) return
    $auth.setCustomerType(CustomerType)
    $auth.setLoginDatas({ CustomerId: Id, ContactsId })
    // The older services know no divisions; without one the mall has nothing to show.
    await enterMall({ ...roads.login, path })
  }

  async function signUp() {
    const { IsSuccess, Data } = await ask<{ AccessToken: string; UserId: string }>(
      postAction('/clientapi_customer/Login/Register', register),
    )
    if (!IsSuccess || !Data) return $auth.removeLoginDatas()
    beginSession(Data.AccessToken)
    $auth.setLoginPhone(register.phone)
    $auth.setUserId(Data.UserId)
    await getCustomers()
  }

  async function whileBusy(work: () => Promise<unknown>) {
    if (isLoging.value) return
    isLoging.value = true
    await work()
    isLoging.value = false
  }

  async function onRegister() {
    const fault = firstFault()
    if (fault) toast(fault)
    else await whileBusy(signUp)
  }
  const onSelectedCustomer = (customer: OlderCustomer) => whileBusy(() => onConfirmCustomer(customer))

  return { register, isLoging, customerList, verification, onRegister, onSelectedCustomer }
}
