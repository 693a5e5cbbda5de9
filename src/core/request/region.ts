import { settings } from '../settings'

const query: Record<string, string> = {
  'query/system': '71',
  'query/basics': '72',
  'query/person': '73',
  'api/poct': '73',
  'query/activity': '74',
  'query/aftersale': '75',
  'query/commodity': '76',
  'query/content': '77',
  'query/coupon': '78',
  'api/coupon-mall': '78',
  'query/order': '79',
  'query/pay': '80',
  'query/performance': '81',
  'query/balance': '83',
  'query/reward': '84',
  'query/signintask': '85',
  'query/xs-loan': '17',
  'xs-loan/center': '17',
}
const command: Record<string, string> = {
  'usecase/system': '71',
  'usecase/basics': '72',
  'usecase/person': '73',
  'usecase/aftersale': '75',
  'usecase/commodity': '76',
  'usecase/content': '77',
  'usecase/coupon': '78',
  'usecase/order': '79',
  'usecase/bonusorder': '79',
  'usecase/pay': '80',
  'usecase/performance': '81',
  'usecase/balance': '83',
  'usecase/signtaskin': '85',
  'usecase/xs-loan': '17',
  'usecase/customer': '03',
  // reads that the command services answer
  'query/customer': '02',
  'query/loans': '02',
}

/** The first two segments of a path, and the address of the service that answers it. */
export const region: Readonly<Record<string, string>> = buildRegion(settings)

export function buildRegion(from: Readonly<Record<string, string>>): Record<string, string> {
  const host = from.VUE_APP_URL
  const table: Record<string, string> = {
    'api/basics': `${host}:28072`,
    'api/oss': `${host}:19095`,
    'api/Vod': from.VUE_APP_VIDEO_URL,
    'api/burial': `${host}:19070`,
    'api/telesales': from.VUE_APP_DORV_URL + from.VUE_APP_DORV_PORT,
  }
  for (const key of ['api/oauth', 'api/login', 'api/organization']) table[key] = from.VUE_APP_CREDENTIAL_URL
  for (const [key, number] of Object.entries(query)) table[key] = `${host}:${from.VUE_APP_PORT_QUERY}${number}`
  for (const [key, number] of Object.entries(command)) table[key] = `${host}:${from.VUE_APP_PORT}${number}`
  if (from.VUE_APP_SERVICE_ORIGIN) for (const key of Object.keys(table)) table[key] = from.VUE_APP_SERVICE_ORIGIN
  return table
}

/** Where a path is answered, and whether that place is the platform's own, which alone may see the token. */
export function addressOf(path: string): { url: string; own: boolean } {
  if (/^https?:\/\//i.test(path)) return { url: path, own: false }
  const bare = path.replace(/^\/+/, '')
  const key = /^[^/]+\/[^/]+(?=\/)/.exec(bare)?.[0] ?? ''
  const base = region[key] ?? settings.VUE_APP_LEGACY_URL
  return { url: `${base.replace(/\/$/, '')}/${bare}`, own: true }
}

/** The customer-service vendor's open interface, which has an account and error codes of its own. */
export const isServiceDesk = (address: string) =>
  !!settings.VUE_APP_SERVICE_DESK_HOST && address.includes(settings.VUE_APP_SERVICE_DESK_HOST)
