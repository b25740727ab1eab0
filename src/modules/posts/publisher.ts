import { t } from '@/locales'
import type { Company, Member } from './records'

/** Drawn for those who have no picture, or don't show it. */
export const NO_FACE = '/fixed/buyer/user/avatar_url.jpg'

export interface Signed {
  is_anonymous: boolean
  user_name?: string
  member: Member
  company?: Company
}

/**
 * How a post or a quick comment is signed. Whoever writes anonymously shows a picture only beside a
 * name that they chose, and it is empty otherwise.
 */
export function publisher({ is_anonymous, user_name, member }: Signed) {
  if (!is_anonymous) return { name: member.nick_name ?? '', picture: member.avatar_url ?? '' }
  return {
    name: user_name || t('weiXinYongHu'),
    picture: (user_name && member.avatar_url) || '',
  }
}
