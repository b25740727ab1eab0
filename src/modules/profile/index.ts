export * from './avatar'
export * from './profile-fault'
