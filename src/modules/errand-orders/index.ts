export * from './kind'
export * from './money'
export * from './record'
export * from './state'
