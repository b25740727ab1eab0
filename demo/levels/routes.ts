import type { Endpoints } from '../protocol/call'
import { levelsOf } from './records'

export default {
  '/vip/levelList': levelsOf,
} satisfies Endpoints
