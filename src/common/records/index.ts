/** The records of the operator and the zone that steer the whole app. */
export * from './marketing'
export * from './operator'
export * from './settings'
export * from './zones'
