export * from './slots'
