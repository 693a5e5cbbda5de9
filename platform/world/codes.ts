import { Refusal } from '../services.ts'
import { remember } from './memory.ts'

const CODE = '123456'
const VALID = 5 * 60_000

/** What a code is for: it opens nothing else. */
type Purpose = 'login' | 'password' | 'register'

const sent = remember(() => new Map<string, number>())

/** Every text message of this machine reads 123456. */
export const sendCode = (purpose: Purpose, phone: string) => void sent().set(`${purpose} ${phone}`, Date.now() + VALID)

export function checkCode(purpose: Purpose, phone: string, code: string) {
  const until = sent().get(`${purpose} ${phone}`)
  if (!until) throw new Refusal('请先获取验证码')
  if (until < Date.now()) throw new Refusal('验证码已过期，请重新获取')
  if (code !== CODE) throw new Refusal('验证码错误，请重新输入')
}
