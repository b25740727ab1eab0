export * from './address'
export * from './records'
export * from './use-draft'
