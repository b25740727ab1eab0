import { runMode } from '@/platform/run-mode'
import { getData } from '@/platform/storage'
import { systemService } from '@/settings'
import type { Code } from '@/store/types'
import { handleOssImage, pictureHost } from '../fun/images'

/** The URL of a fixed picture in the image host's buyer/user folder. */
export const mixinReplaceImage = (name: string, extension = 'png') =>
  `${pictureHost()}/fixed/buyer/user/${name}@!${extension}?v=${runMode.IS_BETA}`

/** The path of a picture that the operator can replace. */
export const minxinHandleMiniInfoImage = (key: string) => getData('miniInfoImgs')[key] ?? ''

export interface GroupMember {
  user?: { avatar_url?: string } | null
  /** How many of the group's places this member holds. */
  good_quantity: Code
}

/** An open group deal. */
export interface GrouponOpen {
  people_count: Code
  members?: GroupMember[] | null
}

/** One picture for each place of the group, free ones included. */
export function handleGrouponUserImage({ people_count, members }: GrouponOpen) {
  const taken = (members ?? []).flatMap(({ user, good_quantity }) =>
    Array.from(
      { length: Number(good_quantity) },
      () => user?.avatar_url || systemService.defaultAvatarUrl,
    ),
  )
  return Array.from({ length: Number(people_count) }, (_, place) => ({
    id: place + 1,
    src: handleOssImage(
      place < taken.length ? taken[place] : '/fixed/buyer/group/group-no-user.png',
    ),
  }))
}
