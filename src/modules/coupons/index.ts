export * from './batch'
export * from './coupon'
export * from './order-coupon'
export * from './words'
