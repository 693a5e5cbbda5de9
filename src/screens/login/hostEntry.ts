import { $lang } from '@/core/lang'
import { read } from '@/core/request'
import { $auth, type Division } from '@/core/session'
import { handleClipboard } from '@/shell/clipboard'
import { phone } from '@/shell/NativeBridge'
import { _go } from '@/shell/navigation'
import { useScreen } from '@/shell/screen'
import { enterDivision, type EntryKind } from '@/shell/storeEntry'
import { beginSession, keepAccount, type LoginResult } from './signIn'

/** What an app that embeds the mall says when it opens it. */
interface HostLaunchParams {
  /** The user's token for the platform. */
  token?: string
  divisionId?: string
  storeId?: string
  /** The screen to open in the store; else `Home`. */
  path?: string
  params?: Record<string, unknown>
}

async function findServicePhone() {
  const answer = await read<string>('/query/person/anonymous/salesman-customerservice-telephone')
  if (answer.success) $lang.Basic.ServicePhone = answer.data
}

/** Signs the host's user in and leads them into the division, and by the kind of entry that is given into a store. */
export async function enterFromHost(kindFor: (storeId: string) => EntryKind, divisions?: { appType: number }) {
  const screen = useScreen()
  const bridge = phone()
  const { token, divisionId, storeId = '', path, params } = (bridge?.pageParam ?? {}) as HostLaunchParams
  void findServicePhone()
  if (token) beginSession(token)
  else bridge?.sendAppEvent('shopClose')

  const isWanted = screen.begin()
  const account = await read<LoginResult>('/query/person/login/Auto-Login')
  if (!isWanted()) return
  if (!account.success || !account.data) return bridge ? _go('NoStore') : $auth.removeLoginDatas()
  keepAccount(account.data)
  if (params?.activityType === 'jhs') return handleClipboard(true)

  const answer = await read<Division[]>('/query/basics/division/all', divisions)
  if (!isWanted()) return
  $auth.setDivisionLength(answer.data?.length ?? 0)
  if (!answer.success) return
  const division = answer.data?.find(({ id }) => String(id) === String(divisionId ?? ''))
  if (!division) return _go('NoStore')
  await enterDivision({ ...kindFor(storeId), path, params }, division, isWanted)
}
