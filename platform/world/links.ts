/** Where something on `Home` leads: the fields that the app's link dispatcher reads. */
export interface Link {
  /** 1 a screen of the app, 2 an address outside. */
  linkType?: number
  innerLinkType?: number
  /** 1 the lucky draw, 2 the live room, 3 a salesman's page; others open in a frame. */
  externalLinkType?: number
  linkValue?: string
  moreLinkItemId?: string
  moreLinkItemSpecialType?: number
  secKillActivityId?: string
  dynamicActivitiesImages?: string[]
}

const inner = (innerLinkType: number, more: Link = {}): Link => ({ linkType: 1, innerLinkType, ...more })

export const to = {
  /** The goods behind the entry itself. */
  goodsList: inner(1),
  goods: (id: string) => inner(2, { linkValue: id }),
  activity: (id: string) => inner(3, { linkValue: id }),
  /**
   * 1 new, 2 brands, 3 makers, 4 season, 5 clinics, 6 pharmacies, 7 packages, 8 collective sale, 9 trials, 10 overall
   * planning, 11 essential drugs, 12 central procurement.
   */
  special: (type: number) => inner(4, { moreLinkItemSpecialType: type }),
  poster: (...names: string[]) =>
    inner(6, { dynamicActivitiesImages: names.map((name) => `/pictures/poster/${name}.svg`) }),
  seckill: (id: string) => inner(7, { secKillActivityId: id }),
  /**
   * A screen that needs nothing more: 8 prescriptions, 9 insurance, 11 never-bought goods, 13 credit loan, 14 recharge,
   * 15 combined medication, 16 tasks, 17 sign-in.
   */
  screen: (type: number) => inner(type),
  outside: (type: number, linkValue: string): Link => ({ linkType: 2, externalLinkType: type, linkValue }),
}
