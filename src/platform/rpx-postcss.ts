import type { Plugin } from 'postcss'
import { rpxStyle } from './rpx.ts'

/** Writes `20rpx` as rem. 750rpx are the width of the app, and the page's root font size is 100 of them. */
export const rpx = (): Plugin => ({
  postcssPlugin: 'rpx',
  Declaration(declaration) {
    if (declaration.value.includes('rpx')) declaration.value = rpxStyle(declaration.value)
  },
})
