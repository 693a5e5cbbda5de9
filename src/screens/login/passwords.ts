import { toast } from '@/core/feedback'
import { $qiv } from '@/core/qiv'
import { isLost, update, type ResponseEnvelope } from '@/core/request'
import { $auth } from '@/core/session'

export const PASSWORD_RULE = '请输入8-16位数字或字母组成的密码，区分大小写'

export interface NewPassword {
  passWord: string
  confirmPwd: string
}

export function passwordFault({ passWord, confirmPwd }: NewPassword): string | undefined {
  if (!$qiv.ValidatePassword(passWord)) return PASSWORD_RULE
  return passWord === confirmPwd ? undefined : '两次密码不一致，请重新录入！'
}

/** Some refusals bring nothing but their reason. */
const isRefused = (answer: ResponseEnvelope) => !isLost(answer) || (!answer.code && !!answer.msg)

/**
 * Sets a new password and tells whether it holds and somebody still waits for it. A refusal ends the session; where no
 * answer came, nobody knows what has happened, and it stays.
 */
export async function savePassword(
  service: 'customer-forget-password' | 'customer-change-password',
  body: NewPassword,
  done: string,
  isWanted: () => boolean,
): Promise<boolean> {
  const answer = await update(`/usecase/person/customer/${service}`, body)
  if (answer.success) toast(done)
  if (!isWanted()) return false
  if (answer.success) $auth.setResetPassoword(true)
  else if (isRefused(answer)) $auth.removeLoginDatas()
  return answer.success
}
