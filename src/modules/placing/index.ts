export * from './draft'
export * from './use-placing'
