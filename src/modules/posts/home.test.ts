import { expect, it } from 'vitest'
import { getData } from '@/common/fun'
import { keepCampusRules, readHome } from './home'
import type { CampusIndexInfo } from './replies'

it('shows the newer banners, or the older ones where none of them has a picture', () => {
  const older = { image: '/old.png', link: '' }
  const newer = { image: '/new.png' }
  const shown = (banner_images_new?: unknown) =>
    readHome({ banner_images: [older], banner_images_new } as CampusIndexInfo).banners
  expect(shown([newer, { image: null }])).toEqual([newer])
  for (const none of [undefined, '', [], [{ link: 'tel:1' }]]) expect(shown(none)).toEqual([older])
})

it('keeps the readable part of the campus rules', () => {
  const black_list = [{ uid: 20_003 }, null, { uid: null }]
  const face_list = ['/smile.png', { image: '/heart.png' }]
  keepCampusRules({ black_list, face_list, setting: { open_require_avatar: 1 } } as CampusIndexInfo)
  expect(getData('campusBlackList')).toEqual([{ uid: 20_003 }])
  expect(getData('faceList')).toEqual(['/smile.png'])
  expect(getData('campusSetting')).toEqual({ openRequireAvatar: 1 })

  keepCampusRules({})
  expect(getData('campusBlackList')).toBe('')
})
