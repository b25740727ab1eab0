import { shallowReactive } from 'vue'

/**
 * The state of a sheet. Most open for something, such as a row of the form. What it is about stays
 * while the sheet slides away.
 */
export function useSheet<About = void>() {
  const sheet = shallowReactive({ show: false, about: undefined as About | undefined })
  return Object.assign(sheet, {
    open: (about: About) => void Object.assign(sheet, { about, show: true }),
  })
}
