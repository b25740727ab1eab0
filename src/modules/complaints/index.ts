export * from './filing'
export * from './record'
export * from './subject'
