export * from './completion'
export * from './ends'
export * from './records'
