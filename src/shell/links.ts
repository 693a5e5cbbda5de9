/*
 * Turns links from the server's configuration into a screen, a frame or a shop window. `_jumpTo`
 * is the main entry: it hands outer links to `openOuterLink` and finds inner ones by number in
 * `innerLinks`, whose handlers either return a `Target` for `_go` or open something themselves and
 * return undefined. The older text codes take the same way through `_jump` and `olderLinks`. Code
 * that waits for an answer first takes a check from `begin()` and asks it again before opening, so
 * that a late answer doesn't open something no longer wanted. The lucky-draw listeners share
 * `stopListening`, so one pair is active at a time.
 */
import { LinkType, LinkTypeCode, MyCenterLinkType, NewLinkType, TopicEnum } from '@/core/enums/base'
import { $omitEvt } from '@/core/events'
import { toast } from '@/core/feedback'
import { read } from '@/core/request'
import { encodePart } from '@/core/request/query'
import { $auth } from '@/core/session'
import { $store } from '@/core/store'
import { phone, type FrameOptions } from './NativeBridge'
import { openForeignFrame } from './foreignFrame'
import { $qivFrame } from './frameWindow'
import { openLive } from './liveRoom'
import { _go } from './navigation'
import { openOutside, webAddress } from './outside'
import { begin, whileLoading } from './screen'
import { $APP } from './stack/pageStack'
import { isTouristBlocked } from './touristGuard'

/**
 * An advert, navigation icon or home floor that leads somewhere. Types are numbers; one that comes as text leads
 * nowhere.
 */
export interface LinkItem {
  id?: string
  /**
   * 1 leads to a screen of the app, 2 to an outside page; with another value `_jumpTo` does
   * nothing unless a floor entry is given.
   */
  linkType?: number
  innerLinkType?: number
  /**
   * 1 is the lucky draw, 2 the live room, 3 a page that gets the salesman's data; other values
   * open the plain page.
   */
  externalLinkType?: number
  linkValue?: string
  /**
   * Takes the place of an empty `linkValue`; for the testing partner it is the address behind
   * "查看更多".
   */
  outLinkValue?: string
  moreLinkItemId?: string
  secKillActivityId?: string
  moreLinkItemSpecialType?: number
  dynamicActivitiesImages?: string[]
  poctExternalLinkUrl?: string
}

/** One entry inside a home floor; it goes before the floor's own fields. */
export interface StoreyLink {
  storeyItemLinkType?: number
  storeyItemLinkValue?: string
  storeyItemId?: string
  storeyItemSpecialType?: number
}

/** Where an item sits. */
export const SOURCE = { NAVIGATION: 8, FLOOR: 10, ADVERT: 11, SPECIAL_FLOOR: 13, CHILD_FLOOR: 14 }

/**
 * Undefined leaves `_go` nothing to do: the link leads nowhere, or its handler has already opened
 * something itself.
 */
type Target = [screen: string, attrs?: Record<string, unknown>] | undefined
interface Link {
  item: LinkItem
  kind?: number
  storey?: StoreyLink
  sourceId?: string
}

const plain = (screen: string) => (): Target => [screen]
const bySource =
  (screen: string) =>
  ({ kind, sourceId }: Link): Target => [screen, { type: kind, sourceId }]

/**
 * A child floor asks for its goods as a floor does, with type 10 instead of its own 14, and
 * narrows them to the entry by `moduleItemIds`.
 */
function goodsList({ item, kind, storey }: Link): Target {
  if (kind === SOURCE.CHILD_FLOOR) {
    return [
      'ProductList',
      {
        type: SOURCE.FLOOR,
        sourceId: item.id,
        moduleItemIds: storey?.storeyItemId,
        isShowMore: false,
        innerLinkType: storey?.storeyItemLinkType,
      },
    ]
  }
  return [
    'ProductList',
    { type: kind, sourceId: item.id, isShowMore: kind === SOURCE.FLOOR, innerLinkType: item.innerLinkType },
  ]
}

function specialTopic({ item, kind, storey }: Link): Target {
  // With an entry its own value counts even when it is missing; the floor's value doesn't step in.
  const special = storey ? storey.storeyItemSpecialType : item.moreLinkItemSpecialType
  const screen = TopicEnum[special as number]
  if (!screen) return undefined
  const child = kind === SOURCE.CHILD_FLOOR
  const attrs: Record<string, Record<string, unknown>> = {
    NewProductList: { type: kind, id: child ? storey?.storeyItemId : item.id, ...(child && { storeyId: item.id }) },
    FactoryList: { moreLinkItemId: item.moreLinkItemId },
    HotZone: { hotType: special },
    DrugOfThreeTags: { type: special },
  }
  // A topic that comes as text, such as '5', still finds its screen as a key of `TopicEnum`, but
  // the screen then opens without attributes.
  return [screen, typeof special === 'number' ? attrs[screen] : undefined]
}

/**
 * The caller's options override the defaults, and `url` comes last so that the address handed over
 * by `openOutside` replaces the raw one.
 */
const openPartnerSite = (options: FrameOptions) =>
  openOutside(options.url, (url, bridge) =>
    openForeignFrame(bridge, {
      zoom: false,
      editable: true,
      reload: true,
      scrollToTop: true,
      background: '#FFFFFF',
      ...options,
      url,
    }),
  )

async function mall(): Promise<Target> {
  const isWanted = begin()
  const answer = await read<string>('/query/system/config/Dispose-By-Code', { code: 'KavemiMall' })
  const url = answer.success ? webAddress(answer.data) : undefined
  // Read after the wait, so a contact that arrived in the meantime counts. Without one the shop
  // stays closed, as it needs the salesman's id.
  const contact = $store.CustomerContact
  if (url && contact && isWanted()) {
    page.openNuxShop?.('nuxShop', {
      url,
      account: $auth.getLoginPhone(),
      salerId: contact.saleman?.id,
      clinicId: $auth.getCustomerId(),
    })
  }
  return undefined
}

async function granules(): Promise<Target> {
  const isWanted = begin()
  const answer = await whileLoading(
    read<string>('/query/person/terminaltoken/terminal-jump-aes-encrypt', { terminalType: 1 }),
  )
  if (!answer.success || !answer.data) return undefined
  // Builds the address anew from the part before the question mark and the ticket after `s=`. The
  // ticket is encoded here because it may hold a plus or a slash: `a+b/c=` becomes `a%2Bb%2Fc%3D`.
  const url = `${answer.data.split('?')[0]}?s=${encodePart(answer.data.split('s=')[1])}`
  // Has to finish before the frame opens, which is why it is awaited; the check for a wanted page
  // follows it.
  await phone()?.clearCache()
  if (isWanted()) await openPartnerSite({ name: 'ZYPFKLFrame', url, progress: '加载中', keyboardMode: 'pan' })
  return undefined
}

async function creditLoan(): Promise<Target> {
  const answer = await whileLoading(
    read<{ activateQuota: boolean; portalType: number; creditAuditResult: number }>(
      '/query/person/customerxsd/credit-info-sim',
    ),
  )
  if (answer.success && answer.data) {
    const { activateQuota, portalType, creditAuditResult } = answer.data
    return activateQuota ? ['XsMyLoan', {}] : ['XsLoan', { portalType, creditAuditResult }]
  }
  // Code 404 passes silently; other failures show the server's message. `Number` lets the code
  // come as text too.
  if (!answer.success && Number(answer.code) !== 404) toast(answer.msg)
  return undefined
}

/**
 * Handlers by inner link type. Adding a type means adding an entry here; a number without one is
 * ignored by `_jumpTo`.
 */
const innerLinks: Record<number, (link: Link) => Target | Promise<Target>> = {
  [NewLinkType.ProductList]: goodsList,
  [NewLinkType.ProductDetails]: bySource('ProductDetails'),
  [NewLinkType.PromotionProductList]: bySource('PromotionProductList'),
  4: specialTopic,
  // Not `bySource`: a collection is found by the id of the entry or item, not by its link value.
  [NewLinkType.PromotionCollection]: ({ item, kind, storey }) => [
    'PromotionCollection',
    { type: kind, sourceId: storey ? storey.storeyItemId : item.id },
  ],
  [NewLinkType.ActivetityInfo]: ({ item }) => ['ActivetityInfo', { infoURLList: item.dynamicActivitiesImages }],
  [NewLinkType.SecKillActivity]: bySource('SecKillActivity'),
  [NewLinkType.PrescriptionEntrance]: plain('PrescriptionEntrance'),
  [NewLinkType.InsureIndex]: plain('InsureIndex'),
  [NewLinkType.UnpurchasedActivityZone]: bySource('UnpurchasedActivityZone'),
  12: mall,
  13: plain('FiduciaryLoan'),
  14: plain('SelectRecharge'),
  15: plain('CombinedMedicationList'),
  16: plain('RegularTasks'),
  17: plain('SinginList'),
  20: granules,
  21: creditLoan,
}

/** Adds values to an address; none of them can end its own field. */
const withQuery = (address: string, values: Record<string, unknown>) =>
  address +
  Object.entries(values)
    .map(([name, value]) => `&${name}=${encodePart(value)}`)
    .join('')

async function openOuterLink({ externalLinkType, linkValue }: LinkItem) {
  if (!linkValue) return
  if (externalLinkType === 1) {
    $qivFrame.open({
      name: 'luckyDrawFrame',
      type: 'window',
      url: withQuery(linkValue, { CustomerId: $auth.getCustomerId(), DivisionId: $auth.getDivisionId() }),
    })
    return addLuckyDrawListener()
  }
  if (externalLinkType === 2) {
    // Must be set before `openLive`, which takes the address from `$APP` and does nothing without
    // one.
    $APP.LiveRoomUrl = linkValue
    return openLive()
  }
  if (externalLinkType !== 3) return $qivFrame.open({ name: 'commonFrame', url: linkValue })
  const isWanted = begin()
  // The lookup runs just when the contact is missing. It may take a while, hence the check that
  // follows.
  if (!$store.CustomerContact) await $store.onCustomerContact()
  if (!isWanted()) return
  const salesman = $store.CustomerContact ? $store.CustomerContact.saleman : undefined
  $qivFrame.open({
    name: 'commonFrame',
    url: withQuery(linkValue, {
      agentName: salesman?.salesmanName,
      agentCellphone: salesman?.phone,
      agentNumber: salesman?.idCard,
    }),
  })
}

/** Opens what an item of the server's configuration stands for. */
export async function _jumpTo(source: LinkItem, kind?: number, storey?: StoreyLink) {
  // A copy, so the configuration object of the caller stays as it was.
  const item = { ...source, linkValue: source.linkValue || source.outLinkValue }
  if (!storey && !item.innerLinkType && !item.linkValue) return
  if (!storey && item.linkType === 2) return openOuterLink(item)
  // An entry skips these three checks: its own type decides, whatever link type the floor has.
  if (!storey && item.linkType !== 1) return
  const type = storey ? storey.storeyItemLinkType : item.innerLinkType
  // `||` passes over empty strings too: with `moreLinkItemId` '' and `secKillActivityId` 's' the
  // source is 's'.
  const sourceId = storey ? storey.storeyItemLinkValue : item.moreLinkItemId || item.secKillActivityId || item.linkValue
  const isWanted = begin()
  const target = typeof type === 'number' ? await innerLinks[type]?.({ item, kind, storey, sourceId }) : undefined
  if (target && isWanted()) _go(...target)
}

/**
 * One object shared by the failed parses. `_go` spreads it into a new one, so screens don't write
 * into it.
 */
const emptyFilter = { category: null, keyword: '', isHasStock: false, isHasActivity: false, brandId: null }
const lower = (value: unknown) => String(value ?? '').toLowerCase()

function filter(value: unknown): Record<string, unknown> {
  try {
    // The text `null` is valid JSON and gives null, which `??` turns into the empty filter;
    // undefined or broken text throws and ends in the catch.
    return JSON.parse(String(value)) ?? emptyFilter
  } catch {
    return emptyFilter
  }
}

const olderLinks: Record<string, (value: any) => Target> = {
  [LinkTypeCode.Goods]: (value) => ['ProductDetails', { goodsId: lower(value) }],
  [LinkTypeCode.ActivetityInfo]: plain('ActivetityInfo'),
  [LinkTypeCode.Category]: (value) => ['ProductList', { category: lower(value) }],
  [LinkTypeCode.ProductList]: (keyword) => ['ProductList', { keyword }],
  // Opens no screen: it asks `Home` to change its tab, and `void` makes the result undefined so
  // that `_jump` stops there.
  [LinkTypeCode.AlwaysBuysList]: () => void $omitEvt('homeChangeTab', { from: 'StoreyMixin', activeTab: 2 }),
  [LinkTypeCode.OperatingClassify]: (value) => ['ProductList', { category: lower(value), keyword: '' }],
  [LinkTypeCode.DtoProductList]: (value) => ['ProductList', filter(value)],
  [LinkTypeCode.BrandProductList]: (value) => ['ProductList', filter(value)],
  [LinkTypeCode.StoreyProductList]: (value) => ['StoreyProductList', value],
  [LinkTypeCode.NewCustomer]: plain('NewCustomer'),
  [LinkTypeCode.MsgInfo]: (value) => ['MsgInfo', value],
}

/** The older codes, which messages still carry. */
export function _jump(code: string, value?: unknown) {
  // A code outside the table is itself the screen's name, and its value becomes `id`:
  // 'OrderDetails' with 7 gives `{ id: 7 }`. Empty values and 0 give no attributes.
  const target: Target = olderLinks[code] ? olderLinks[code](value) : [code, value ? { id: value } : undefined]
  if (target?.[0]) _go(...target)
}

/**
 * Goes from number to name in `LinkType` and from name to code in `LinkTypeCode`. An unknown
 * number gives an empty string, a name without a code undefined.
 */
export function _getTurnUrl(type: number | string): string | undefined {
  const name = Object.entries(LinkType).find(([, number]) => number === Number(type))?.[0]
  return name === undefined ? '' : (LinkTypeCode as Record<string, string>)[name]
}

export function _jumpCenterTo({ linkType, innerLinkType }: LinkItem) {
  const screen = linkType === 1 && Object.entries(MyCenterLinkType).find(([, type]) => type === innerLinkType)?.[0]
  if (screen) _go(screen, {})
}

/** The testing partner's page behind a floor: its picture, or its "查看更多". */
export async function poctJumpTo(item: LinkItem, more = false) {
  const address = more ? item.outLinkValue : item.poctExternalLinkUrl
  const isWanted = begin()
  const answer = await whileLoading(read<string>('/api/poct/set-customer-poct-token'))
  if (answer.success && address && isWanted())
    await openPartnerSite({
      name: 'poct',
      url: withQuery(address, { uid: $auth.getUserId(), cid: $auth.getCustomerId(), key: answer.data }),
    })
}

/** A web shop of the platform in a frame over the whole window. */
export function OpenMiniProgram(name: string, pageParam: Record<string, unknown> = {}, token = '', address = '') {
  // Needs the phone's bridge, and tourists are turned away before a frame is opened.
  if (!phone() || isTouristBlocked('', 'outside')) return
  // `isEmbed` and `token` follow the caller's `pageParam` and so win over values of the same name.
  void openOutside(`${address}?token=${encodePart(token)}&timestamp=${new Date().getDay()}`, (url, bridge) =>
    bridge.openFrame({
      name,
      url,
      pageParam: { ...pageParam, isEmbed: true, token },
      enter: 'bottom',
      duration: 300,
      progress: '加载中',
      background: '#F6F6F6',
      bounce: false,
      zoom: false,
      editable: false,
      swipeBack: false,
    }),
  )
}

/**
 * Ends the current pair of listeners; does nothing until the first pair is registered.
 */
let stopListening = () => {}

/** The lucky-draw page hands control back with one of two events. */
export function addLuckyDrawListener() {
  stopListening()
  const handBack = <T>(name: string, target: (extra: T) => Exclude<Target, undefined>) =>
    phone()?.listenAppEvent<T>(name, (extra) => {
      // Read when the event comes, so it is the function assigned below and removes both
      // listeners, not just this one.
      stopListening()
      $qivFrame.close('luckyDrawFrame')
      _go(...target(extra))
    })
  const stops = [
    handBack<{ orderId: string }>('onClickLuckyDrawToOrderDetail', ({ orderId }) => ['OrderDetails', { id: orderId }]),
    handBack('onClickLuckyDrawToProductList', () => ['ProductList']),
  ]
  stopListening = () => stops.forEach((stop) => stop?.())
}
