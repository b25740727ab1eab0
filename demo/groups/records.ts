/** Cents for which a group is complete at once, without anybody joining it. */
export const AT_ONCE = 200
