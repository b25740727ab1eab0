/*
 * Checks the bar's style for three layouts, and that the home screen's style is stored as well as
 * returned.
 */
import { expect, test } from 'vitest'
import { getData } from '@/platform/storage'
import { handleIndexPageNavbar } from './navbar-style'

// In the second case the only colour becomes opaque for the first place, `#ffffff`. That counts as
// white, so the title turns dark.
test.each([
  [{}, { type: 'color', colors: ['#F37A1F', '#F37A1F'], titleColor: '#FFFFFF' }],
  [
    { theme_color: ['rgba(255, 255, 255, 0.5)'] },
    { type: 'color', colors: ['#ffffff', 'rgba(255, 255, 255, 0.5)'], titleColor: '#333333' },
  ],
  [
    { theme_color: ['', '#0a0b0c'], background_image_url: '/bar.png' },
    { type: 'bgImage', image: '/bar.png', colors: ['#0a0b0c', '#0a0b0c'], titleColor: '#FFFFFF' },
  ],
])('the bar over %j', (config, style) => {
  expect(handleIndexPageNavbar(config, 'index')).toEqual(style)
  expect(getData('customNavbarStyleApi')).toEqual(style)
})
