export * from './kind'
export * from './record'
export * from './state'
