import type { DiyBlock, PageConfig } from '@/store/types'
import { handleOssImage } from '../fun/images'
import { isShownBlock } from '../zone/block'

interface Pictured {
  image_url?: string
  /** The picture behind a slide. */
  image_bg?: string
}

/** Whether a block shows its pictures in the large style, as its widget does. */
function isLarge({ component, value }: DiyBlock) {
  if (component === 'shop') return Number(value.type) === 2
  return component === 'slide' || (component === 'goods' && Number(value.type) !== 6)
}

/** The pictures that the blocks at the top of a layout show before anybody swipes. */
export const firstPictures = ({ components }: PageConfig) =>
  (components ?? [])
    .slice(0, 6)
    .filter(isShownBlock)
    .flatMap(block => {
      const { row, column, list } = block.value
      const seen = block.component === 'slide' ? 1 : Number(row || 1) * Number(column || 3)
      return ((list ?? []) as Pictured[])
        .slice(0, seen)
        .flatMap(({ image_url, image_bg }) => [image_url, image_bg])
        .map(picture => handleOssImage(picture, isLarge(block) ? 'large' : 'mini'))
    })
    .filter(Boolean)

let isBegun = false

/** Loads the home's first pictures while the code that shows them is still starting. */
export function loadFirstPictures(layout: PageConfig) {
  // The start asks for the layout again, and gets the same one.
  if (isBegun) return
  // The customer has opened another screen, or the home is drawn already.
  if (document.getElementById('outline')?.hidden) return
  isBegun = true
  for (const address of firstPictures(layout)) new Image().src = address
}
