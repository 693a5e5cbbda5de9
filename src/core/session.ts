import { localCache } from './localCache'
import { applyThemeColor } from './theme'
import { appHooks } from './appHooks'

export interface Division {
  id: string
  divisionName: string
  logo?: string
  colorTheme?: string
  mallSlogan?: string
}

const DAY = 86400

/** Each value of the session: its key, and the lifetime that is noted beside it in a browser. */
const keys = {
  Token: ['Access-Token', DAY],
  IsSecondToken: ['IsSecondToken', DAY],
  UserId: ['UserId', DAY],
  UserName: ['UserName', DAY],
  CustomerId: ['Access-CustomerId', DAY],
  CustomerName: ['Access-CustomerName', DAY],
  CustomerInfo: ['Access-CustomerInfo', DAY],
  CustomerType: ['Access-CustomerType', DAY],
  ContactsId: ['Access-ContactsId', DAY],
  CustomerContact: ['Contact', undefined],
  LoginPhone: ['Access-LoginPhone', DAY],
  IsFristInstall: ['Access-IsFristInstall', DAY],
  Division: ['Division', DAY],
  DivisionLength: ['DivisionLength', undefined],
  StoreId: ['StoreId', DAY],
  AccountType: ['AccountType', DAY],
  ServiceData: ['ServiceData', DAY],
  ResetPassoword: ['setResetPassoword', undefined],
  CustomerOtherInfo: ['Access-CustomerOtherInfo', DAY],
  EmployeeInfo: ['EmployeeInfo', DAY],
  MessageCount: ['MessageUnreadCount', undefined],
  AuditAccount: ['AuditAccount', undefined],
  Istouristmode: ['Istouristmode', undefined],
  CustomerLoginType: ['CustomerLoginType', DAY],
  CustomerOrderInfo: ['CustomerOrderInfo', DAY],
} as const

type Name = keyof typeof keys
type Own = 'Token' | 'Division'
type Accessors = { [N in Name as `get${Exclude<N, 'Division'>}`]: () => string } & {
  [N in Name as `set${Exclude<N, Own>}`]: (value: unknown) => void
} & { [N in Name as `remove${N}`]: () => void }

const asText = (value: unknown) =>
  value === undefined || value === null ? '' : typeof value === 'object' ? JSON.stringify(value) : String(value)

/** The phone keeps the session; where there is no phone, or it fails, local storage does. */
function onPhone<T>(
  use: (preferences: NonNullable<ReturnType<typeof appHooks.preferences>>) => T,
  otherwise: () => T,
): T {
  const preferences = appHooks.preferences()
  if (preferences)
    try {
      return use(preferences)
    } catch {
      /* the browser's own storage takes over */
    }
  return otherwise()
}

export const authSetStore = (key: string, value: unknown, lifetime?: number) =>
  onPhone(
    (phone) => phone.setPrefs(key, asText(value)),
    () => localCache.setLocal(key, asText(value), lifetime),
  )

export const authGetStore = (key: string): string =>
  onPhone(
    (phone) => phone.getPrefs(key),
    () => localCache.getText(key),
  ) ?? ''

/** The phone number of the last sign-in stays for the next one. */
export function authClearStore(key: string) {
  if (key === keys.LoginPhone[0]) return
  onPhone(
    (phone) => phone.removePrefs(key),
    () => localCache.removeLocal(key),
  )
}

const accessors = Object.fromEntries(
  Object.entries(keys).flatMap(([name, [key, lifetime]]) => [
    [`get${name}`, () => authGetStore(key)],
    [`set${name}`, (value: unknown) => authSetStore(key, value, lifetime)],
    [`remove${name}`, () => authClearStore(key)],
  ]),
) as Accessors

const parseRecord = <T>(text: string): T | undefined => {
  try {
    return text ? JSON.parse(text) : undefined
  } catch {
    return undefined
  }
}

/** The session of the signed-in user. Values are texts: 3 reads "3", false reads "false". */
export const $auth = {
  ...accessors,
  setToken(token: string, isSecond = false) {
    accessors.setIsSecondToken(isSecond)
    authSetStore(keys.Token[0], token, DAY)
  },
  getDivision: () => parseRecord<Division>(authGetStore(keys.Division[0])),
  getDivisionId: () => $auth.getDivision()?.id,
  /** The division's colour is every screen's from here on. */
  setDivision(division: Division) {
    applyThemeColor(division?.colorTheme)
    authSetStore(keys.Division[0], division, DAY)
  },
  getLoginDatas: () => ({
    Token: accessors.getToken(),
    CustomerId: accessors.getCustomerId(),
    ContactsId: accessors.getContactsId(),
  }),
  setLoginDatas({ Token, CustomerId, ContactsId }: { Token?: string; CustomerId?: string; ContactsId?: string }) {
    if (Token) authSetStore(keys.Token[0], Token, DAY)
    if (CustomerId) accessors.setCustomerId(CustomerId)
    if (ContactsId) accessors.setContactsId(ContactsId)
  },
  removeLoginDatas: () => Object.values(keys).forEach(([key]) => authClearStore(key)),
}

/**
 * Tells whether the session is still in the store of this moment: an answer that comes after a switch belongs to the
 * former one. Before a store is entered, its division may come and go.
 */
export function sameStore() {
  const store = () => $auth.getCustomerId() && `${$auth.getCustomerId()} ${$auth.getDivisionId()}`
  const here = store()
  return () => store() === here
}
