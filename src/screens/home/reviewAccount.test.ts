/*
 * Checks that the link filter withholds certain kinds of link only from a phone on the stored
 * list, and leaves the links whole when the phone or the list is empty.
 */
import { $auth } from '@/core/session'
import { beforeEach, expect, it, vi } from 'vitest'

const links = [
  { id: 'goods', linkType: 1, innerLinkType: 1 },
  { id: 'loan', linkType: 1, innerLinkType: 13 },
  { id: 'insurance', linkType: 1, innerLinkType: 9 },
  { id: 'page', linkType: 2, externalLinkType: 4 },
  { id: 'draw', linkType: 2, externalLinkType: 1 },
  { id: 'live', linkType: 2, externalLinkType: 2 },
  { id: 'salesman', linkType: 2, externalLinkType: 3 },
]

beforeEach(() => {
  localStorage.clear()
  // The module reads the stored accounts once, as it loads, so each case needs a fresh import
  // after storing its own.
  vi.resetModules()
})

it.each([
  ['13800000099', '13800000098,13800000099', ['goods', 'page']],
  ['13800000001', '13800000098,13800000099', links.map(({ id }) => id)],
  ['', '13800000099', links.map(({ id }) => id)],
  ['13800000099', '', links.map(({ id }) => id)],
])('phone "%s" among review accounts "%s" sees %j', async (phone, accounts, seen) => {
  $auth.setLoginPhone(phone)
  $auth.setAuditAccount(accounts)
  const { handleFilter } = await import('./reviewAccount')
  expect(handleFilter(links).map(({ id }) => id)).toEqual(seen)
})
