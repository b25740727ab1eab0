import { t } from '@/locales'
import { recordsIn, textOf } from './parts'
import type { PostType } from './records'
import type { Banner, SocialIndexInfo } from './replies'

/** What both boards show above their posts. An empty text stands for what the operator left out. */
interface BoardHome {
  notice: string
  /** Said in the search field. */
  placeholder: string
  top_banner: string
  banners: Banner[]
}

const bannersIn = (list: unknown) => recordsIn<Banner>(list).filter(({ image }) => textOf(image))

/** The campus board keeps its texts apart from its banners, in its settings. */
export function readHome(
  info: Pick<SocialIndexInfo, 'banner_images' | 'banner_images_new'>,
  texts: SocialIndexInfo = info,
): BoardHome {
  const newer = bannersIn(info.banner_images_new)
  return {
    notice: textOf(texts.notice),
    placeholder: textOf(texts.placeholder),
    top_banner: textOf(texts.top_banner),
    banners: newer.length ? newer : bannersIn(info.banner_images),
  }
}

/** Stands before the types of a board, for the posts of every type. */
export const newest = (): PostType => ({ id: 0, name: t('zuiXinFaBu') })
