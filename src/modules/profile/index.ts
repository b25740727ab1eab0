export * from './avatar'
export * from './keep-profile'
export * from './nickname'
export * from './profile-fault'
