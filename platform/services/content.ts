/*
 * Serves what surrounds the goods on the home page: navigation, banners, floors, pop-ups and
 * splash pictures, mostly by reshaping seed data. Floors are checked for goods in the caller's
 * division and then paged. The pop-up routes share one remembered map: the click and close routes
 * add ids to it, and the list route reads it to decide what to show again. The splash pictures are
 * registered with serveOpen and answer in a Raw envelope of their own.
 */
import { page } from '../paging.ts'
import { Raw, Refusal, serve, serveOpen, text, type Call } from '../services.ts'
import { accountOf } from '../world/accounts.ts'
import { categories } from '../world/goods.ts'
import { goodsBehind, greetingOf } from '../world/home.ts'
import type { Link } from '../world/links.ts'
import { remember } from '../world/memory.ts'
import { advertSeeds, floorSeeds, navigationSeeds, type FloorPicture, type FloorSeed } from '../world/seed/home.ts'

export interface Advert extends Link {
  id: string
  image: string
  title: string
}

const advert = ({ id, picture, link }: { id: string; picture: string; link: Link }): Advert => ({
  id,
  image: `/pictures/banner/${picture}.svg`,
  title: '',
  ...link,
})

// --- floors ---

const floorPicture = ({ id, picture, ...link }: FloorPicture) => ({
  storeyItemId: id,
  storeyItemImage: picture,
  storeyItemLinkType: link.innerLinkType,
  storeyItemLinkValue: link.linkValue,
  storeyItemSpecialType: link.moreLinkItemSpecialType,
})

/**
 * The pair in kind decides the extra fields, and a condition that fails spreads nothing. A floor
 * of type 2 and style 4 must have selection.categories, with each id known to categories(),
 * because both are taken for granted. The block for type 9 comes last, so its isShowMore of true
 * replaces the one worked out from more.
 */
function floor({ id, kind: [showType, showStyle], name, about = '', more, selection, pictures }: FloorSeed) {
  return {
    id,
    showType,
    showStyle,
    storeyName: name,
    description: about,
    isShowMore: !!more,
    ...more,
    ...(showType === 3 && { isCountDown: true }),
    ...(pictures && { pureGraphStoreys: pictures.map(floorPicture) }),
    ...(showType === 2 &&
      showStyle === 4 && {
        goodsFourStoreys: selection!.categories!.map((classId) => ({
          storeyItemCommodityOperationalId: classId,
          storeyItemCommodityOperationalName: categories().find((one) => one.id === classId)!.name,
        })),
      }),
    ...(showType === 9 && {
      poctImageUrl: '/pictures/banner/wide-poct.svg',
      poctExternalLinkUrl: '/partner/poct?page=home',
      outLinkValue: '/partner/poct?page=more',
      isShowMore: true,
    }),
  }
}

/**
 * A floor without a selection is kept as it is. One with a selection needs at least three goods;
 * with two it is hidden.
 */
const hasGoods = ({ id, selection }: FloorSeed, divisionId: string) =>
  !selection || goodsBehind(id, divisionId)!.length > 2

// --- pop-ups: closed ones don't come back ---

const closed = remember(() => new Map<string, Set<string>>())
/**
 * The key joins kind, phone and store, so closing a pop-up in one store leaves it showing in
 * another store of the same account. A new set is put into the map at once, which lets callers add
 * to the returned set without storing it again.
 */
function closedBy({ session }: Call, kind: 'once' | 'forGood') {
  const key = `${kind} ${session!.phone} ${session!.storeId}`
  const ids = closed().get(key) ?? new Set<string>()
  closed().set(key, ids)
  return ids
}
/**
 * Accepts only ids from advert lists 3 and 4. Callers pass each id through here before adding it,
 * so the remembered sets hold nothing else.
 */
const knownPopup = (id: unknown) => {
  if (![...advertSeeds[3], ...advertSeeds[4]].some((one) => one.id === id)) throw new Refusal('广告不存在')
  return String(id)
}

serve({
  'GET /query/content/navigation/list': () => ({
    /** 1 shows three to a row, any other four. */
    style: 2,
    list: navigationSeeds.map(({ id, name, icon, link, showPosition = 1 }) => ({
      id,
      Id: id,
      navigationName: name,
      icon: `/pictures/icon/${icon}.svg`,
      showPosition,
      ...link,
    })),
  }),

  'GET /query/content/advertisement/list': ({ query }) =>
    (advertSeeds[Number(query.Position ?? query.position)] ?? []).map(advert),
  'GET /query/content/advertisement/recharge-banner': () => '/pictures/banner/wide-recharge.svg',
  'GET /query/content/special-topic/banner': ({ query }) => ({
    bannerImage: `/pictures/banner/topic-${Number(query.specialType) || 1}.svg`,
  }),

  'GET /query/content/homepage-storey': ({ query, session }) => {
    // Filtering before paging keeps hidden floors from leaving short pages. A session without a
    // division uses 1001.
    const floors = floorSeeds.filter((one) => hasGoods(one, session!.divisionId ?? '1001'))
    return page(floors.map(floor), query)
  },

  'GET /query/content/advertisement/popup-list': (call) => {
    const { phone, storeId } = call.session!
    // Pop-ups wait for their turn: unless greetingOf answers advert, the list is empty even if
    // some are still unseen.
    if (greetingOf(storeId, accountOf(phone)?.ownPassword) !== 'advert') return []
    const seeds = advertSeeds[Number(call.query.position)] ?? []
    const [seen, unwanted] = [closedBy(call, 'once'), closedBy(call, 'forGood')]
    // One closed for good never returns, whatever its again flag. One that was only clicked
    // returns if again is set, and then carries isClick true.
    return seeds
      .filter(({ id, again }) => !unwanted.has(id) && (again || !seen.has(id)))
      .map((one) => ({ ...advert(one), isClick: seen.has(one.id), isReapeat: !!one.again }))
  },
  'GET /usecase/content/advertisement/popup-click': (call) => {
    closedBy(call, 'once').add(knownPopup(text(call.query.id)))
    return true
  },
  'POST /usecase/content/advertisement/set-advertisement-close': (call) => {
    // Ids are taken in turn, so an unknown one raises the refusal after those before it have been
    // remembered.
    for (const id of call.body?.advertisementIds ?? []) closedBy(call, 'forGood').add(knownPopup(id))
    return true
  },
})

serveOpen({
  'GET /api_basedata/homepage/getadvertisingpage': () =>
    new Raw({
      IsSuccess: true,
      Msg: '',
      Data: ['splash-1', 'splash-2'].map((name) => ({ MediaURL: `/pictures/banner/${name}.svg` })),
    }),
})
