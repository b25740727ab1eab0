import { records } from '../protocol/operator'

interface Application {
  uid: number
  name: string
  mobile: string
  gender: string
  /** Province, city and district; the last may be missing. */
  region: string[]
  address: string
  content: string
  created_at: number
}

export const applications = records('applications', () => [] as Application[])

/** What the operator offers to its partners: pictures that explain it, and kinds of partnership. */
export const partnership = records('partnership', () => ({
  imgs: ['cover', 'perks', 'steps', 'story'].map(name => `/posters/partner-${name}.png`),
  kinds: ['城市合伙人', '区县代理', '校园合伙人', '骑手团队加盟', '商家联营'],
}))
