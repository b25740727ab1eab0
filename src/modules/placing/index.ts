export * from './draft'
export * from './notes'
export * from './use-placing'
