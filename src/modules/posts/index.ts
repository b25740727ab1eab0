/**
 * The posts of the convenience board and the campus board. Each board is a record for one set of screens:
 *
 *     const posts = usePosts(board, page => board.all({ page, type_id }))
 */
export type { Board } from './board'
export * from './campus'
export * from './convenience'
export * from './form'
export { optionsOf, type Amount, type DateRange, type FormKind } from './form-kinds'
export * from './home'
export * from './pages'
export * from './publisher'
export * from './read-post'
export type * from './records'
export type { Banner, CampusSetting } from './replies'
export * from './rules'
export * from './status'
export * from './task'
export * from './viewer'
