import { rpx } from '@/platform/rpx'
import type { BlockValue, Code } from '@/store/types'

/** What every block widget is given. */
export interface BlockProps<Value = BlockValue> {
  value: Value
  opacity?: Code
  /** "index-2" on the second layout screen. */
  from?: string
  /** Begins the layout, with the bar's picture behind it. */
  first?: boolean
  /** The page is being pulled down to load anew. */
  isPullDown?: boolean
}

/** How the pictures of a block's tiles look. */
export interface TileLook {
  /** Percent of the place that a picture has. */
  imageSize?: Code
  round?: Code
}

const sides = ['Top', 'Right', 'Bottom', 'Left'] as const

export const padding = (value: BlockValue) =>
  sides.map(side => rpx(Number(value[`padding${side}Value`]) || 0)).join(' ')

/** What a block keeps free at both sides together, in rpx. */
export const sidePadding = (value: BlockValue) =>
  (Number(value.paddingLeftValue) || 0) + (Number(value.paddingRightValue) || 0)

/** The block's inner spacing, on white that lets the page show through as far as the operator wants. */
export const frameStyle = (value: BlockValue, opacity: Code = 1) => ({
  padding: padding(value),
  background: `rgb(255 255 255 / ${opacity})`,
})

/** The width of a tile, in rpx, where so many stand in a row. */
export const tileWidth = (columns: number) => (710 - 15 * (columns - 1)) / columns
