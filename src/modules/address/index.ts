export * from './address'
export * from './contact-check'
