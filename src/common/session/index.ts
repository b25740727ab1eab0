/** Who uses the app: signing in and out, and what is known of the customer. */
export * from './gate'
export { ownerOfScreens } from './personal'
export * from './profile'
export * from './sign-in'
export * from './user'
