import type { Reply } from '../services.ts'
import { activityPicture, bannerPicture } from './banners.ts'
import { diseasePicture } from './diseases.ts'
import { categoryPicture, goodsPicture } from './goods.ts'
import { avatarPicture, brandPicture, divisionPicture, iconPicture, licencePicture } from './marks.ts'

/** Every picture of the platform is drawn when it is asked for: `/pictures/goods/500001.svg`. */
const drawers: Record<string, (name: string) => string | undefined> = {
  /** 500001, or another view of it: 500001-2, -3, -detail-1, -detail-2. */
  goods: goodsPicture,
  category: categoryPicture,
  /** A disease, or a picture of one of its sections. */
  disease: diseasePicture,
  /** By format and name: top, wide, half, quarter, popup, splash, topic. */
  banner: bannerPicture,
  poster: (name) => bannerPicture(`poster-${name}`),
  activity: activityPicture,
  /** Any icon of the kit. */
  icon: iconPicture,
  division: divisionPicture,
  brand: brandPicture,
  /** Anybody's. */
  avatar: avatarPicture,
  licence: licencePicture,
}

export function drawnPicture(path: string): Reply {
  const [, folder, name] = /^\/pictures\/(\w+)\/([^/]+)\.svg$/.exec(decodeURIComponent(path)) ?? []
  const body = drawers[folder]?.(name)
  return body
    ? { type: 'image/svg+xml', body, maxAge: 3600 }
    : { status: 404, type: 'text/plain', body: 'no such picture' }
}
