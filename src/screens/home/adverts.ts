/*
 * A link with an id, a picture and perhaps a title.
 */
import type { LinkItem } from '@/shell/links'

export interface Advert extends LinkItem {
  id: string
  image: string
  title?: string
}
