/*
 * Holds the state of the sign-in form and leads from the tap to the next screen. `onLogin` works
 * in two steps: the first checks the form, asks the server and begins or ends the session, and the
 * second chooses where the account goes. Entering by way of `entryKinds.wechat` goes through the
 * same `run`, so the ways in share one busy state. Opening the form also fills in the last phone
 * number, or moves straight on if a full session exists.
 */
import { $isDorv, $isPyx, $isRhq, $isTzu, getAppType } from '@/core/brand'
import { toast } from '@/core/feedback'
import { $lang } from '@/core/lang'
import { localCache } from '@/core/localCache'
import { $qiv } from '@/core/qiv'
import { read, readAtOnce } from '@/core/request'
import { $auth, type Division } from '@/core/session'
import { settings } from '@/core/settings'
import { _call } from '@/shell/device'
import { CheckAPPVersion } from '@/shell/launch'
import { phone } from '@/shell/NativeBridge'
import { _go } from '@/shell/navigation'
import { openCustomerOrder } from '@/shell/salesSite'
import { quietly } from '@/shell/page'
import { useAction } from '@/shell/screen'
import { enterDivision, enterMall, entryKinds, withToken } from '@/shell/storeEntry'
import { reactive, ref, watch } from 'vue'
import { PASSWORD_RULE } from './passwords'
import { beginSession, loginNextStep, undecidedAccount, type LoginResult } from './signIn'
import { useVerification } from './useVerification'
import { isOpenWxLogin } from './weChat'

const url = {
  send: '/query/person/login/send-smsverify',
  login: '/query/person/login/customerlogin-verifycode-login-cs',
  passWordLogin: '/query/person/login/customerlogin-password-login-cs',
}
export const AGREE_FIRST = '必须同意“用户协议及隐私政策”方可继续使用'

/** How the sign-in by code numbers the brands; one of them has no number there. */
const codePlatform = $isDorv ? undefined : $isRhq ? 0 : $isTzu || $isPyx ? 2 : 1

/** The sign-in that the brands' pages share. */
export function useLogin(redirect?: string) {
  const login = reactive({ phonenumber: '', verifycode: '', passWord: '' })
  /** By password; otherwise by a code sent to the phone. */
  const changeLoginType = ref(true)
  const checked = ref(false)
  /** One sign-in at a time, whichever way, from the tap until the next screen stands. */
  const { isBusy: isLoging, run } = useAction(() => login.phonenumber)
  // Marks the fields to be shown as faulty; `firstFault` and a refused answer set the marks, and
  // focus or a change of method clears them.
  const wrong = reactive({ phone: false, code: false, passWord: false })
  const phoneNum = ref('')
  const isShowRegister = ref(false)
  const isShowWxBtn = ref(true)

  const verification = useVerification(async (phone) => {
    const answer = await read(url.send, { enumUser: 1, phone, divisionId: settings.VUE_APP_SMS_DIVISION_ID })
    return answer.success
  })

  /** What the form still lacks, in the order in which it is filled in. */
  function firstFault(): string | undefined {
    // Each mark is set anew from its check, so a corrected field loses it on the next tap. Fields
    // after the first fault aren't looked at.
    wrong.phone = !$qiv.ValidatePhone(login.phonenumber, 1)
    if (wrong.phone) return $lang.Login.ErrorPhoneTip
    if (changeLoginType.value) {
      wrong.passWord = !$qiv.ValidatePassword(login.passWord)
      if (wrong.passWord) return PASSWORD_RULE
    } else {
      wrong.code = login.verifycode.length !== 6
      if (wrong.code) return '验证码输入错误'
    }
    return checked.value ? undefined : AGREE_FIRST
  }

  // The two services name the phone differently, `phone` and `phonenumber`, and only the one for
  // codes takes a platform.
  const signIn = () =>
    changeLoginType.value
      ? readAtOnce<LoginResult>(url.passWordLogin, {
          phone: login.phonenumber,
          passWord: login.passWord,
          appType: getAppType(),
        })
      : readAtOnce<LoginResult>(url.login, {
          phonenumber: login.phonenumber,
          verifycode: login.verifycode,
          platform: codePlatform,
          appType: getAppType(),
        })

  // Three ways lead on from here. With a division, type 2 opens the salesman's site and type 3
  // goes to the choice of identity; everything else continues as a customer.
  async function goOn(account: LoginResult, isWanted: () => boolean) {
    const { accessToken, customerLoginType, salesmanDivision: divisionInfo, userAccount, post, userId } = account
    $auth.setCustomerLoginType(customerLoginType)
    if (divisionInfo && customerLoginType === 2)
      return openCustomerOrder({ userAccount, post, accessToken, divisionInfo, userId })
    if (!divisionInfo || customerLoginType !== 3) return loginNextStep(account, isWanted)
    // Kept in memory before navigating, since the next screen has to find the account there and
    // the route carries no token.
    undecidedAccount.keep(account)
    await _go('SwitchAccount', {}, null, true)
  }

  async function onLogin() {
    const fault = firstFault()
    if (fault) return toast(fault)
    const account = await run(async (isWanted) => {
      const answer = await signIn()
      // Must stand before the session is touched: an answer for a number that has since been
      // changed may neither begin a session nor end one.
      if (!isWanted()) return undefined
      const signedIn = withToken(answer)
      if (signedIn) beginSession(signedIn.accessToken)
      else $auth.removeLoginDatas()
      // The refusal isn't examined for which field was wrong, so all of them are marked. An answer
      // that succeeds but brings no account ends the session without marking the fields.
      if (!answer.success) Object.assign(wrong, { phone: true, code: true, passWord: true })
      return signedIn
    })
    // What follows belongs to the session that has just begun.
    if (account) await run((isWanted) => goOn(account, isWanted))
  }

  const getPlatformList = () => run((isWanted) => enterMall(entryKinds.wechat, isWanted))
  const getStoreList = (division: Division) => run((isWanted) => enterDivision(entryKinds.wechat, division, isWanted))

  const onFocus = () => Object.assign(wrong, { phone: false, code: false, passWord: false })

  // The phone number stays, as both ways need it; the secrets of the other way are dropped
  // together with the marks.
  function changeLogin() {
    changeLoginType.value = !changeLoginType.value
    Object.assign(login, { verifycode: '', passWord: '' })
    onFocus()
  }
  // Running at once also stores the method for a user who doesn't switch.
  watch(changeLoginType, (byPassword) => localCache.setLocal('loginMethod', byPassword ? 'password' : 'code'), {
    immediate: true,
  })

  async function getCallPhone() {
    const answer = await read<string>('/query/person/anonymous/salesman-customerservice-telephone')
    // Written to the shared texts as well, because `onCall` dials the number from there.
    if (answer.success) phoneNum.value = $lang.Basic.ServicePhone = answer.data
  }
  const onCall = () => (phone() ? _call($lang.Basic.ServicePhone) : toast('非手机端不能使用拨号功能'))

  async function isRegister() {
    const answer = await read<boolean>('/query/person/customer-register/allow-register-self')
    if (answer.success) isShowRegister.value = answer.data
  }

  function begin() {
    quietly(() => CheckAPPVersion())
    // Only iOS asks whether the button may be shown; elsewhere it keeps its initial `true`.
    if (phone()?.systemType === 'ios')
      void isOpenWxLogin().then((isOpen) => {
        isShowWxBtn.value = isOpen
      })
    if ($isDorv) void isRegister()
    void getCallPhone()
    const { Token, CustomerId, ContactsId } = $auth.getLoginDatas()
    // The phone number outlives a session, so it can be offered again. A token without both ids
    // leads nowhere: the user stays on the form and signs in anew.
    if (!Token) login.phonenumber = $auth.getLoginPhone()
    else if (CustomerId && ContactsId) void _go(redirect || 'Home', {}, null, true)
  }
  // Called last, when the state and functions it uses have been set up.
  begin()

  return {
    login,
    changeLoginType,
    checked,
    isLoging,
    run,
    wrong,
    phoneNum,
    isShowRegister,
    isShowWxBtn,
    verification,
    onLogin,
    onFocus,
    changeLogin,
    onCall,
    getPlatformList,
    getStoreList,
  }
}
