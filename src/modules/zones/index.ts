export * from './change'
export * from './zone'
