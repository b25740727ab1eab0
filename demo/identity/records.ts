import { records } from '../protocol/operator'
import type { Review } from './review'

interface Identity extends Review {
  realname: string
  phone: string
}

const DAY = 86_400

/** Who has asked to be recognised as a student, by uid. */
export const identities = records('identities', (operator): Record<number, Identity> => {
  const filed = operator.now() - 40 * DAY
  return {
    20001: {
      realname: '云小澜',
      phone: '13800002024',
      status: 1,
      remark: '',
      created_at: filed,
      updated_at: filed + DAY,
    },
  }
})
