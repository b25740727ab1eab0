export * from './coupon'
export * from './order-coupon'
export * from './words'
