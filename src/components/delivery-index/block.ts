import { rpx } from '@/platform/rpx'
import type { BlockValue, Code } from '@/store/types'

/** What every block widget is given. */
export interface BlockProps<Value = BlockValue> {
  value: Value
  opacity?: Code
  /** "index-2" on the second layout screen. */
  from?: string
  /** Set for the first block, which may lie over the bar's picture. */
  first?: boolean
  /** Set while a pull-down refresh is running. */
  isPullDown?: boolean
}

/** How the pictures of a block's tiles look. */
export interface TileLook {
  /** The picture's size, in percent of the space for it. */
  imageSize?: Code
  round?: Code
}

const sides = ['Top', 'Right', 'Bottom', 'Left'] as const

export const padding = (value: BlockValue) =>
  sides.map(side => rpx(Number(value[`padding${side}Value`]) || 0)).join(' ')

/** The left and right padding together, in rpx. */
export const sidePadding = (value: BlockValue) =>
  (Number(value.paddingLeftValue) || 0) + (Number(value.paddingRightValue) || 0)

/** A block's white background, whose opacity the operator sets. */
export const ground = (opacity: Code = 1) => `rgb(255 255 255 / ${opacity})`

export const frameStyle = (value: BlockValue, opacity?: Code) => ({
  padding: padding(value),
  background: ground(opacity),
})

/** The width of one tile in a row of `columns` tiles, in rpx. */
export const tileWidth = (columns: number) => (710 - 15 * (columns - 1)) / columns
