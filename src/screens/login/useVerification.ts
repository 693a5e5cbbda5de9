import { toast } from '@/core/feedback'
import { $lang } from '@/core/lang'
import { $qiv } from '@/core/qiv'
import { useAction } from '@/shell/screen'
import { computed, onScopeDispose, ref } from 'vue'

const WAIT = 60

/**
 * Sends codes by text message, one a minute. `request` asks the platform for one and tells whether it is on its way;
 * `isAllowed` comes before everything else.
 */
export function useVerification(request: (phone: string) => Promise<boolean>, isAllowed = async () => true) {
  const { isBusy: isSending, run } = useAction()
  const seconds = ref(0)
  let timer: ReturnType<typeof setInterval> | undefined
  onScopeDispose(() => clearInterval(timer))

  /** By the clock: a phone that sleeps stops its timers. */
  function countDown() {
    const end = Date.now() + WAIT * 1000
    const tick = () => {
      seconds.value = Math.max(0, Math.ceil((end - Date.now()) / 1000))
      if (!seconds.value) clearInterval(timer)
    }
    tick()
    timer = setInterval(tick, 1000)
  }

  async function ask(phone: string): Promise<boolean> {
    if (!(await isAllowed())) return false
    if ($qiv.ValidatePhone(phone, 1)) return request(phone)
    toast($lang.Login.ErrorPhoneTip)
    return false
  }

  async function getVerification(phone: string): Promise<boolean> {
    if (seconds.value || !(await run(() => ask(phone)))) return false
    countDown()
    toast('发送成功')
    return true
  }

  const sendText = computed(() =>
    seconds.value ? `${$lang.Login.VerificationReGet} ${seconds.value} s` : $lang.Login.VerificationGet,
  )
  return { isSending, seconds, sendText, getVerification }
}

export type Verification = ReturnType<typeof useVerification>
