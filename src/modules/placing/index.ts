export * from './draft'
export * from './placed'
export * from './unanswered'
export * from './use-placing'
