import { $auth } from '@/core/session'
import { phone } from '@/shell/NativeBridge'
import { enterMall, entryKinds } from '@/shell/storeEntry'

/** What the platform knows of an account that has just signed in. */
export interface LoginResult {
  accessToken: string
  /** 2 a salesman, 3 salesman and customer at once; anything else a customer. */
  customerLoginType: number
  salesmanDivision?: Record<string, unknown>
  userAccount: string
  userName: string
  userId: string
  post?: string
  /** The account has a password of its own. */
  isResetPassword: boolean
}

/** A new session keeps nothing of the one before but its phone number. */
export function beginSession(token: string) {
  $auth.removeLoginDatas()
  $auth.setToken(token)
}

async function enablePush() {
  const push = phone()?.require('ajpush')
  const answer = await push?.setAuth(true)
  if (answer?.status && phone()?.systemType === 'android') push?.init()
}

/** What the session knows of the account itself. */
export function keepAccount({
  userAccount,
  userName,
  isResetPassword,
  userId,
}: Omit<LoginResult, 'accessToken' | 'customerLoginType'>) {
  $auth.setLoginPhone(userAccount)
  $auth.setUserName(userName)
  $auth.setResetPassoword(!!isResetPassword)
  $auth.setUserId(userId)
  enablePush().catch(() => {})
}

/** The account as a customer: its data, and on into the mall. */
export function loginNextStep(account: LoginResult, isWanted: () => boolean) {
  $auth.setToken(account.accessToken)
  keepAccount(account)
  return enterMall(entryKinds.login, isWanted)
}

let undecided: LoginResult | undefined

/** An answer that waits for the choice of identity. It holds a token, so it isn't handed over as an attribute. */
export const undecidedAccount = {
  keep: (account: LoginResult) => {
    undecided = account
  },
  get: () => undecided,
}
