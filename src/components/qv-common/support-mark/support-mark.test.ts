// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { mixinIsShowPlatformMark } from '@/common/mixin'
import SupportMark from './support-mark.vue'

vi.mock('@/common/mixin', () => ({ mixinIsShowPlatformMark: vi.fn() }))

// 'show' stands for the built-in words and a file name for a logo. Mode 0 hides both, and a link
// appears only with mode 1 and the built-in words; the mode may be a text.
it.each([
  [0, 'show', false, false, ''],
  ['1', 'show', false, true, 'Tovira 技术支持了解更多'],
  [undefined, 'show', false, false, 'Tovira 技术支持'],
  [0, 'a.png', false, false, ''],
  [1, 'a.png', true, false, ''],
  [undefined, 'a.png', true, false, ''],
])('with %s and "%s": logo %s, link %s, "%s"', (mode, own, hasLogo, hasLink, words) => {
  vi.mocked(mixinIsShowPlatformMark).mockReturnValue(own)
  const mark = mount(SupportMark, { props: { mode } })
  expect(mark.find('img').exists()).toBe(hasLogo)
  expect(mark.find('button').exists()).toBe(hasLink)
  // Drops the white space between the words and the link, which depends on the template's layout.
  expect(mark.text().replace(/\s+(?=了)/, '')).toBe(words)
})
