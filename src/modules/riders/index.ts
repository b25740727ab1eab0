export * from './records'
export * from './riders'
