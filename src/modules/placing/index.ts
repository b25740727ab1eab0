export * from './draft'
export * from './placed'
export * from './use-placing'
