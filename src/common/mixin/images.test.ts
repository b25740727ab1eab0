/*
 * Checks that a group deal gets one picture per place: members' avatars first, then the picture
 * for a free place.
 */
import { expect, test } from 'vitest'
import { systemService } from '@/settings'
import { handleOssImage } from '../fun/images'
import { handleGrouponUserImage } from './images'

test('a group shows each place, whoever holds it', () => {
  // Quantities 2, 0, 1 and 1 fill four of five places. A blank avatar and a missing user both fall
  // back to the default picture.
  const members = [
    { user: { avatar_url: 'https://a.example/1' }, good_quantity: '2' },
    { user: { avatar_url: 'https://a.example/2' }, good_quantity: 0 },
    { user: { avatar_url: '' }, good_quantity: 1 },
    { user: null, good_quantity: 1 },
  ]
  const slots = handleGrouponUserImage({ people_count: 5, members })
  expect(slots).toEqual([
    { id: 1, src: 'https://a.example/1' },
    { id: 2, src: 'https://a.example/1' },
    { id: 3, src: handleOssImage(systemService.defaultAvatarUrl) },
    { id: 4, src: handleOssImage(systemService.defaultAvatarUrl) },
    { id: 5, src: expect.stringContaining('/group-no-user.png') },
  ])
})
