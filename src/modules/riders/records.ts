import type { Code, Position } from '@/store/types'
import type { RiderSkill } from '../errands'

/** What a runner tells about themselves. The operator decides which figures show. */
export interface RiderProfile {
  realname?: string
  /** The runner's photo. */
  field1?: string
  rider_service_tags?: string[] | null
  /** What the customer can book in addition. */
  skills?: RiderSkill[] | null
  background_image?: string
  /** 1 male, 2 female, 0 not given. */
  gender?: Code
  age?: Code
  personal_sign?: string
  bio?: string
  photos?: string[] | null
  open_rider_service_complete_order?: Code
  open_rider_service_evaluate_rate?: Code
  open_rider_service_avg_hour?: Code
}

/** A runner in the list of those near a position. */
export interface NearbyRider {
  uid: Code
  nick_name?: string
  /** From that position, in metres. */
  distance?: Code
  is_online?: Code | boolean
  rider?: { position?: Position; is_work?: Code } | null
  profile?: RiderProfile | null
}

/** A runner on their own page. */
export interface RiderDetail {
  id: Code
  user_id: Code
  is_work?: Code
  is_online?: Code | boolean
  /** How many customers like the runner. */
  zan_count?: Code
  profile?: RiderProfile | null
  user?: { nick_name?: string } | null
}

export interface RiderSummary {
  order_count?: Code
  /** The share of good reviews, in percent. */
  good_rate?: Code
  /** In minutes. */
  online_time?: Code
}

interface RiderPage {
  rider?: RiderDetail | null
  /** Whether this customer likes the runner. */
  zan_log?: Code | boolean
  summary?: RiderSummary | null
}

declare module '@/api/replies' {
  interface Replies {
    '/customer/riderDistanceList': NearbyRider[] | null
    '/customer/riderInfo': RiderPage | null
  }
}
