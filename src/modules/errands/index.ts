export * from './ends'
export * from './records'
