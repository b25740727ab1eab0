export * from './phrases'
export * from './use-remark'
