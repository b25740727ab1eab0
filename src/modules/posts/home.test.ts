/*
 * Checks how readHome picks between two banner lists: one list is used as a whole, and they are
 * never merged.
 */
import { expect, it } from 'vitest'
import { readHome } from './home'
import type { CampusIndexInfo } from './replies'

it('shows the newer banners, or the older ones where none of them has a picture', () => {
  const older = { image: '/old.png', link: '' }
  const newer = { image: '/new.png' }
  const shown = (banner_images_new?: unknown) =>
    readHome({ banner_images: [older], banner_images_new } as CampusIndexInfo).banners
  expect(shown([newer, { image: null }])).toEqual([newer])
  // The last case is a filled list, yet without a picture it counts as empty.
  for (const none of [undefined, '', [], [{ link: 'tel:1' }]]) expect(shown(none)).toEqual([older])
})
