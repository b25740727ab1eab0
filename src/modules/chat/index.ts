export * from './groups'
export type * from './records'
export * from './use-groups'
