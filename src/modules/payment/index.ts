export * from './pay'
export * from './pay-outcome'
