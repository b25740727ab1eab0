/*
 * Checks the link for Android, for Apple devices and for a desktop without a map app.
 */
import { expect, it } from 'vitest'
import { mapAppLink } from './map-app-link'

it.each([
  [
    'Linux; Android 14',
    'geo:29.05,118.62?q=29.05,118.62(%E4%BA%91%E6%BE%9C%20%26%E5%85%AC%E5%9B%AD)',
  ],
  [
    'iPhone; CPU iPhone OS 18',
    'https://maps.apple.com/?ll=29.05,118.62&q=%E4%BA%91%E6%BE%9C%20%26%E5%85%AC%E5%9B%AD',
  ],
  ['X11; Linux x86_64', ''],
])('opens the map app of "%s"', (agent, link) => {
  // The space and `&` in the name show that it is encoded; a bare `&` would end the `q` parameter.
  expect(mapAppLink({ longitude: 118.62, latitude: 29.05, name: '云澜 &公园' }, agent)).toBe(link)
})
