/*
 * Builds the link that carries a shared record, and hands it to the phone's `wxPlus` module. The
 * running app's id picks a platform, which sets the site, the page paths and the icon folder.
 * `shareToWechat` chooses the platform once and passes it on to `shareLink`, so that picture and
 * link agree; other callers can leave it out.
 */
import { encodePart } from '@/core/request/query'
import { $auth } from '@/core/session'
import { settingRecord, settings } from '@/core/settings'
import { phone } from './NativeBridge'

type PlatformCode = 'qiv' | 'nux' | 'rhq' | 'dorv' | 'tzv' | 'pyx' | 'muv'
interface SharePlatform {
  platform: string
  platformCode: PlatformCode
  env: string
}

/**
 * `tzv`, `pyx` and `muv` have the same site path; the `platform` and `platformCode` fields tell
 * their links apart.
 */
const platforms: Record<PlatformCode, [name: string, site: string]> = {
  qiv: ['Zovmora', settings.VUE_APP_QIV_PATH],
  nux: ['Nuxeli', settings.VUE_APP_WXQIV_PATH],
  rhq: ['Rhqanu', settings.VUE_APP_RHQ_PATH],
  dorv: ['Dorvani', settings.VUE_APP_DORV_PATH],
  tzv: ['Tzuvela', settings.VUE_APP_MUV_PATH],
  pyx: ['Pyxora', settings.VUE_APP_MUV_PATH],
  muv: ['Muvora', settings.VUE_APP_MUV_PATH],
}

export interface ShareRecord {
  title?: string
  description?: string
  activityType: 'jhs' | 'pt' | 'sharePay'
  /**
   * Further fields go into the link under their own names.
   */
  [field: string]: unknown
}

const pages: Record<ShareRecord['activityType'], string> = {
  jhs: 'pages/shareSale/index?',
  pt: 'pages/shareGroup/index?',
  sharePay: 'pages/sharePay/index?',
}
/**
 * Here `jhs` and `pt` are told by a query field instead of a page, hence the closing `&`.
 * `sharePay` keeps its page.
 */
const partnerPages: typeof pages = { ...pages, jhs: '?type=sale&', pt: '?type=group&' }

/** By the app that runs, which may be another than the one this was built for. */
export function choosePlatform(): SharePlatform {
  // An app id without an entry in the setting counts as `muv`.
  const platformCode = settingRecord<PlatformCode>('VUE_APP_SHARE_APPS')[phone()?.appId ?? ''] ?? 'muv'
  const [platform, env] = platforms[platformCode]
  return { platform, platformCode, env }
}

const short = (text = '') => text.slice(0, 100)

/** The link that a share carries. Every value is encoded, so that none can add a field of its own. */
export function shareLink(
  record: ShareRecord,
  useCommonBase = false,
  { platform, platformCode, env } = choosePlatform(),
) {
  // Title and description are taken out, or `rest` would put the uncut texts back over the
  // shortened ones.
  const { title, description, ...rest } = record
  const division = $auth.getDivision()
  // Later entries win: a record's own `logo` or `divisionId` replaces the session's, and for `jhs`
  // the phone and the time in seconds replace the record's.
  const fields: Record<string, unknown> = {
    platform,
    platformCode,
    title: short(title),
    description: short(description),
    logo: division?.logo,
    divisionId: division?.id,
    divisionName: division?.divisionName,
    ...rest,
    ...(record.activityType === 'jhs' && { phone: $auth.getLoginPhone(), shareTime: Math.floor(Date.now() / 1000) }),
  }
  const query = Object.entries(fields)
    .map(([name, value]) => `${name}=${encodePart(value)}`)
    .join('&')
  const path = (platformCode === 'rhq' ? partnerPages : pages)[record.activityType]
  // The common base replaces the site alone. A `jhs` link for `rhq` still goes on with
  // `?type=sale&platform=Rhqanu`.
  return `${useCommonBase ? settings.VUE_APP_MUV_PATH : env}${path}${query}`
}

/** Shares a record into a chat. Where that can't be, nothing happens. */
export async function shareToWechat(record: ShareRecord, useCommonBase = false) {
  if (!phone() || !pages[record.activityType]) return
  try {
    const platform = choosePlatform()
    const folder = ['muv', 'dorv', 'tzv', 'pyx'].includes(platform.platformCode) ? 'image' : 'static'
    const icon = settingRecord<string>('VUE_APP_SHARE_DIVISIONS')[$auth.getDivisionId() ?? ''] ?? 'kemr'
    // A missing module throws here and ends in the `catch`, so the caller's promise doesn't
    // reject.
    await phone()!
      .require('wxPlus')!
      .shareWebpage({
        scene: 'session',
        title: short(record.title),
        description: short(record.description),
        thumb: `widget://${folder}/share/icon-${icon}.png`,
        url: shareLink(record, useCommonBase, platform),
      })
    console.log('分享成功！')
  } catch {
    console.log('分享失败！')
  }
}
