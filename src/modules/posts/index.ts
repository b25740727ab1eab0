/**
 * The posts of the convenience board and the campus board, which are one set of screens:
 *
 *     const posts = usePosts(page => board.all({ page, type_id }))
 */
export * from './boards'
export * from './form'
export { optionsOf, type Amount, type DateRange, type FormKind } from './form-kinds'
export * from './home'
export * from './own-tabs'
export * from './pages'
export * from './publisher'
export * from './publishing'
export * from './read-post'
export type * from './records'
export type { Banner, CampusIndexInfo, CampusSetting, SocialIndexInfo } from './replies'
export * from './status'
export * from './task'
