/** In place of an address type, it tells that a station's name was typed. */
export const BY_HAND = '手动填写'
