export * from './avatar'
export * from './keep-profile'
export * from './profile-fault'
