/** Screen lifecycle hooks. Whatever they start ends with the screen or widget that called them. */
export {
  onBack,
  onBottom,
  onHide,
  onPageScroll,
  onPullDown,
  onShow,
  useQuery,
  useScreen,
  useShown,
} from '@/platform/stack/hooks'
export { offerMethods } from '@/platform/stack/methods'
export * from '@/platform/stack/first-window'
export * from './clock'
export * from './countdown'
export * from './entry'
export * from './events'
export * from './entered'
export * from './leave'
export * from './long-press'
export * from './one-time-query'
export * from './seen'
export * from './sheet'
export * from './slices'
export * from './timers'
export * from './visit'
