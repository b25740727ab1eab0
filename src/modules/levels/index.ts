export * from './benefits'
export * from './ladder'
export * from './tasks'
