import type { Code } from '@/store/types'

export interface ClubCate {
  id: Code
  name: string
  icon?: string
  intro?: string
}

export interface Club {
  id: Code
  name: string
  intro: string
  icon?: string
  background_images?: string[] | null
  tags?: string[] | null
  /** The highest number of members. */
  limit_count?: Code
  /** What applicants must tell: keys of `conditions`. */
  join_condition?: string[] | null
  cate?: ClubCate | null
  /** 1 while the club takes applications. */
  status?: Code
  member_count?: Code
  activity_count?: Code
}

export interface ClubActivity {
  id: Code
  name: string
  icon?: string
  /** How many take part. */
  count?: Code
}

/** A member or an applicant, with what they told when they applied. */
export interface Member {
  id: Code
  role?: Code | null
  name?: string
  phone?: string
  grade?: string
  number?: string
  created_at?: string
  user?: { avatar_url?: string; nick_name?: string } | null
}

declare module '@/api/replies' {
  interface Replies {
    '/club/recommendClubs': Club[] | null
    '/club/clubs': Club[] | null
    '/club/myJoinClubs': Club[] | null
    '/club/cates': ClubCate[] | null
    '/club/clubDetail': Club
    '/club/clubUserRole': { role?: Code | null } | null
    '/club/memberList': Member[] | null
    '/club/memberDetail': Member
    '/club/activityList': ClubActivity[] | null
    '/club/myJoinActivityList': ClubActivity[] | null
  }
}
