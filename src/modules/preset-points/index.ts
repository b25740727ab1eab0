/**
 * The operator's own delivery points: a tree of places, some of them divided into parts. The customer
 * chooses one and leaves a contact there.
 */
export * from './kinds'
export * from './point'
