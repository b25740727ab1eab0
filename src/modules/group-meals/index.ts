export * from './channel'
export * from './record'
export * from './shop-words'
export * from './words'
