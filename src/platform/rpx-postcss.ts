import type { Plugin } from 'postcss'
import { rpxStyle } from './rpx.ts'

/** Converts rpx to rem. The app is 750rpx wide, and the root font size is 100rpx. */
export const rpx = (): Plugin => ({
  postcssPlugin: 'rpx',
  Declaration(declaration) {
    if (declaration.value.includes('rpx')) declaration.value = rpxStyle(declaration.value)
  },
})
