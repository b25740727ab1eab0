/** The surcharge, in cents, for completing a group at once without waiting for others to join. */
export const AT_ONCE = 200
