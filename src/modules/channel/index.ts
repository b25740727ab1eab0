export type { Channel } from './channel'
export * from './proxy'
export * from './takeaway'
