/** The messenger calls everybody this who has told it no name. */
const NOBODY = '微信用户'

export const hasNickname = (name = '') => Boolean(name) && name !== NOBODY
