/*
 * Drives the registration form with its picture code and SMS code. The picture is checked before
 * the registration is sent, and a good answer begins a session. From there a new account goes on
 * to `FinishRegister`, while a phone that already had one is signed in and led into its division.
 */
import { clearToast, toast } from '@/core/feedback'
import { $lang } from '@/core/lang'
import { $qiv } from '@/core/qiv'
import { read, readAtOnce } from '@/core/request'
import { $auth } from '@/core/session'
import { _go } from '@/shell/navigation'
import { useAction, useScreen } from '@/shell/screen'
import { enterDivision, entryKinds, withToken, type PlatformInfo } from '@/shell/storeEntry'
import { computed, reactive, ref } from 'vue'
import { beginSession, keepAccount } from '../signIn'
import { useVerification } from '../useVerification'

interface RegisterResult {
  /** A new account; otherwise the phone had one, which is signed in. */
  isRegister: boolean
  accessToken: string
  userName: string
  isResetPassword: boolean
  userId: string
  platformInfo: PlatformInfo
}

const PLATFORM_TYPE = 5
const service = (name: string) => `/usecase/person/customer-register/${name}`

export function useDorvRegister() {
  const login = reactive({ phone: '', contact: '', verifycode: '', imgCode: '' })
  const captData = ref({ captchaBase64: '', captchaId: '' })
  useScreen({ holdsWork: () => true })
  const { isBusy: isLoging, run } = useAction()

  async function sendImgCode() {
    $qiv.openLoading()
    const answer = await read<typeof captData.value>('/query/person/customer-register/captcha')
    $qiv.clearLoading()
    if (answer.success) captData.value = answer.data
  }
  void sendImgCode()

  const checkCaptcha = () =>
    readAtOnce(service('valid-captcha'), { captcha: login.imgCode, captchaId: captData.value.captchaId })

  // Only the code -1 brings a new picture here; after another failure the user keeps the one on
  // display.
  async function knowsPicture() {
    const captcha = await checkCaptcha()
    if (!captcha.success && Number(captcha.code) === -1) void sendImgCode()
    return captcha.success
  }
  const verification = useVerification(
    async (phone) => (await readAtOnce(service('send-sms-code'), { phone })).success,
    knowsPicture,
  )

  // The answer carries no phone number, so the one from the form is stored, after `beginSession`
  // has cleared the former session.
  async function goOn({ isRegister, accessToken, platformInfo, ...account }: RegisterResult) {
    beginSession(accessToken)
    $auth.setLoginPhone(login.phone)
    if (isRegister) return _go('FinishRegister', { division: platformInfo })
    keepAccount({ ...account, userAccount: login.phone })
    toast('该手机号码已注册，将为您自动登录…', { position: 'middle', busy: true })
    // The notice stays up while the division is being entered and is cleared only when that
    // succeeds.
    if (await enterDivision(entryKinds.register, platformInfo)) clearToast()
  }

  // Checks the picture once more, since its text may have changed after the SMS was sent.
  // `isWanted` is asked after each request, so an answer that comes too late neither registers nor
  // begins a session.
  async function register(isWanted: () => boolean) {
    const captcha = await checkCaptcha()
    if (!isWanted()) return undefined
    if (!captcha.success || Number(captcha.code) === -1) return sendImgCode()
    // Here `captcha` is the code from the SMS, whereas in `checkCaptcha` the same name carries the
    // text of the picture.
    const answer = await readAtOnce<RegisterResult>(service('register'), {
      phone: login.phone,
      contact: login.contact,
      captcha: login.verifycode,
      platformType: PLATFORM_TYPE,
    })
    const account = isWanted() ? withToken(answer) : undefined
    if (account) await goOn(account)
  }

  async function onLogin() {
    if (!$qiv.ValidatePhone(login.phone, 1)) return toast($lang.Login.ErrorPhoneTip)
    if (login.verifycode.length !== 6) return toast('验证码错误！')
    await run(register)
  }

  return {
    login,
    captData,
    isLoging,
    verification,
    isComplete: computed(() => Object.values(login).every(Boolean)),
    sendImgCode,
    onLogin,
  }
}
