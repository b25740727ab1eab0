export { isFilledIn } from './cash-out'
export * from './records'
export * from './use-cash-out'
