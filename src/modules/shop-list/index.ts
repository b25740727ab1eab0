export * from './facts'
export * from './query'
export * from './shifts'
export * from './shop'
