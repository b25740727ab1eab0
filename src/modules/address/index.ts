export * from './address'
export * from './contact-check'
export * from './order-address'
export * from './smart-fill'
