export * from './coupon'
export * from './words'
