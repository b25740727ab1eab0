export * from './lines'
export * from './record'
export * from './rules'
