export * from './kind'
export * from './record'
export * from './state'
export * from './use-errand-reorder'
