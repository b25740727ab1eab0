export * from './ends'
export * from './parcel'
export * from './records'
export * from './use-parcel'
