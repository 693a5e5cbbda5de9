/*
 * Keeps an inbox for each store in memory, filled with the seeded news at first access and
 * extended by `tell`. Both lists of an inbox hold the same message objects, newest first, and
 * every message gets its id from one counter. A reset of the world drops inboxes and counter
 * together, so numbering starts again with empty inboxes.
 */
import { formatDate, parseDate } from '../../src/core/dates.ts'
import { remember } from './memory.ts'

export interface Message {
  id: number
  title: string
  content: string
  /** 1 of service, 2 about activities. */
  messagesType: number
  /** What raised it: 1 order, 4 qualification, 13 goods received, 14 lucky draw, 5 … 12 and 20 activities. */
  messagesTriggerType: number
  /** Where it leads, with its value; see the message centre's table. */
  linkType: number
  jumpParameter: string
  isJump: boolean
  isRead: boolean
  CreateTime: string
}

type News = Pick<Message, 'title' | 'content' | 'messagesType' | 'messagesTriggerType'> & {
  linkType?: number
  jumpParameter?: string
}

/**
 * Kept from newest to oldest: `inboxOf` takes this order over without sorting, so a new entry
 * belongs at the place its `hoursAgo` gives it.
 */
const seeds: (News & { hoursAgo: number })[] = [
  {
    hoursAgo: 2,
    messagesType: 2,
    messagesTriggerType: 9,
    title: '今日秒杀已开抢',
    content: '常备药低至 3.2 元，每日限量，售完即止。',
    linkType: 13,
    jumpParameter: '3041',
  },
  {
    hoursAgo: 5,
    messagesType: 1,
    messagesTriggerType: 13,
    title: '商品已签收',
    content: '您的订单已送达门店，请核对商品数量与效期。',
    linkType: 34,
  },
  {
    hoursAgo: 26,
    messagesType: 1,
    messagesTriggerType: 4,
    title: '资质即将到期',
    content: '门店的营业执照将在 30 天后到期，请及时更新，以免影响下单。',
    linkType: 5,
  },
  {
    hoursAgo: 30,
    messagesType: 2,
    messagesTriggerType: 5,
    title: '常用药特价进行中',
    content: '阿莫西林胶囊等 10 款门诊常备药限时直降。',
    linkType: 23,
    jumpParameter: '3001',
  },
  {
    hoursAgo: 52,
    messagesType: 1,
    messagesTriggerType: 3,
    title: '专属客户经理已上线',
    content: '售后、资质、发票问题可以随时联系您的客户经理。',
  },
  {
    hoursAgo: 75,
    messagesType: 2,
    messagesTriggerType: 6,
    title: '抗感染药满减',
    content: '满 300 减 30，满 600 减 75。',
    linkType: 8,
    jumpParameter: '3011',
  },
  {
    hoursAgo: 120,
    messagesType: 1,
    messagesTriggerType: 1,
    title: '发票已开具',
    content: '上月订单的电子发票已开具，可在订单详情中查看。',
    linkType: 34,
  },
  {
    hoursAgo: 170,
    messagesType: 2,
    messagesTriggerType: 14,
    title: '抽奖机会到账',
    content: '您获得 1 次抽奖机会，最高可得电子血压计。',
    linkType: 6,
    jumpParameter: '/partner/lucky-draw?from=luckydraw',
  },
]

interface Inbox {
  all: Message[]
  waiting: Message[]
}
const inboxes = remember(() => new Map<string, Inbox>())
/**
 * Shared by all stores, so no two inboxes hold the same id; the first one given is 880001.
 */
const counter = remember(() => ({ last: 880_000 }))

/**
 * News without a `linkType` gets -1 and `isJump` false; the test is for undefined, so a type of 0
 * would still count as a link.
 */
const message = ({ linkType, jumpParameter = '', ...news }: News, time: string): Message => ({
  id: ++counter().last,
  ...news,
  linkType: linkType ?? -1,
  jumpParameter,
  isJump: linkType !== undefined,
  isRead: false,
  CreateTime: time,
})

/** What a store has been told. The app collects each message once and keeps it itself. */
export function inboxOf(storeId: string): Inbox {
  const known = inboxes().get(storeId)
  if (known) return known
  // Ages count back from the first access to this inbox. Ids are given from the top down, so among
  // the seeds the newer message has the lower id.
  const all = seeds.map(({ hoursAgo, ...news }) =>
    message(news, formatDate(parseDate(undefined).subtract(hoursAgo, 'hour'))),
  )
  // A copy of the array, so taking messages out of `waiting` leaves `all` whole; the messages
  // themselves are shared.
  const inbox = { all, waiting: [...all] }
  inboxes().set(storeId, inbox)
  return inbox
}

/** Tells a store something, as after an order has been shipped. */
export function tell(storeId: string, news: News) {
  // Going through `inboxOf` makes the seeds first, so a store's first news lands on top of them.
  const inbox = inboxOf(storeId)
  const fresh = message(news, formatDate(new Date()))
  inbox.all.unshift(fresh)
  inbox.waiting.unshift(fresh)
}
