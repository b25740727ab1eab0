export * from './is-paid'
export * from './pay'
export * from './pay-outcome'
