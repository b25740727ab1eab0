/*
 * Checks what `getData` gives back after `keepCampusRules` has stored a partly malformed reply,
 * and then an empty one.
 */
import { expect, it } from 'vitest'
import { getData } from '@/common/fun'
import type { CampusIndexInfo } from './replies'
import { keepCampusRules } from './rules'

it('keeps the readable part of the campus rules', () => {
  const black_list = [{ uid: 20_003 }, null, { uid: null }]
  const face_list = ['/smile.png', { image: '/heart.png' }]
  keepCampusRules({ black_list, face_list, setting: { open_require_avatar: 1 } } as CampusIndexInfo)
  expect(getData('campusBlackList')).toEqual([{ uid: 20_003 }])
  expect(getData('faceList')).toEqual(['/smile.png'])
  expect(getData('campusSetting')).toEqual({ openRequireAvatar: 1 })

  // A reply without a list must overwrite the stored one, or the entry for 20003 would remain.
  keepCampusRules({})
  expect(getData('campusBlackList')).toBe('')
})
