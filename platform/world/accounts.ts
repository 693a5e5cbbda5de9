/*
 * Keeps the accounts in a map by phone, filled from the seed, and adds or copies accounts at run
 * time. `accountOf` hands out the stored object, so changes made to it elsewhere last. Stores are
 * held in `stores` and are referred to here by id.
 */
import { remember } from './memory.ts'
import type { Account, AccountKind } from './model.ts'
import { addStore, storeOf } from './stores.ts'

const PASSWORD = 'demo1234'

const account = (
  phone: string,
  name: string,
  divisionIds: string[],
  storeIds: string[],
  kind: AccountKind = 'customer',
  ownPassword = true,
): Account => ({
  phone,
  userId: `6000${phone.slice(-4)}`,
  name,
  password: PASSWORD,
  ownPassword,
  kind,
  divisionIds,
  storeIds,
})

const seed = () => [
  account('13800000001', '林沐禾', ['1001'], ['20011']),
  account('13800000002', '许知夏', ['1001', '1002'], ['20021', '20022', '20023', '20024', '20025']),
  account('13800000003', '程以宁', ['1001'], ['20031']),
  account('13800000004', '苏晚晴', ['1001'], []),
  account('13800000005', '唐松年', ['1001'], ['20051', '20052']),
  account('13800000006', '周亦安', [], [], 'salesman'),
  account('13800000007', '陆南枝', ['1001', '1003'], ['20071'], 'both'),
  account('13800000008', '梁景明', ['1001'], ['20081'], 'customer', false),
]

const accounts = remember(() => new Map(seed().map((account) => [account.phone, account])))
const copies = remember(() => ({ count: 0 }))

export const accountOf = (phone: string) => accounts().get(phone)

export function addAccount(phone: string, name: string, divisionIds: string[]) {
  const added = {
    ...account(phone, name, divisionIds, [], 'customer', false),
    userId: `61${phone.slice(2)}`,
    password: '',
  }
  // An account already stored under this phone would be replaced, so callers look it up first.
  accounts().set(phone, added)
  return added
}

/**
 * An account in the same situation as another, with stores of its own: whoever uses it shares no cart, order or
 * money with anybody else.
 */
export function copyAccount(like: string, phone?: string): Account | undefined {
  const model = accountOf(like)
  if (!model) return undefined
  // The counter feeds the ids of both stores and account, so two copies of one model do not
  // collide.
  const number = ++copies().count
  const storeIds = model.storeIds.map((id, index) => {
    // For the first copy the first store becomes 3, 00001 and 0, that is `3000010`, and the second
    // `3000011`. The clone keeps nested data such as the address apart from the model's.
    const copy = { ...structuredClone(storeOf(id)!), id: `3${String(number).padStart(5, '0')}${index}` }
    addStore(copy)
    return copy.id
  })
  const copy = {
    ...structuredClone(model),
    phone: phone ?? `1380001${String(number).padStart(4, '0')}`,
    userId: `62${String(number).padStart(6, '0')}`,
    storeIds,
  }
  accounts().set(copy.phone, copy)
  return copy
}
