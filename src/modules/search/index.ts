export * from './found-goods'
export * from './history'
export * from './sorts'
export * from './use-search'
