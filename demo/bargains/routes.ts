import { refuse, type Endpoints } from '../protocol/call'
import { shops } from '../shops/catalogue'
import { signedIn } from '../users/records'
import { cuts, runningCut } from './records'

const FIRST_ID = 60_001

export default {
  '/bargain/createOpen': call => {
    const { operator, fields } = call
    const { uid } = signedIn(call)
    const goods = shops(operator).flatMap(shop => shop.goods)
    const good = goods.find(({ bargain }) => String(bargain?.id) === fields.bargain_good_id)
    if (!good) return refuse('砍价活动不存在')
    if (runningCut(operator, good, uid)) refuse('您已发起过砍价，快去邀请好友吧')
    const id = FIRST_ID + cuts(operator).length
    cuts(operator).push({ id, uid, good, started_at: operator.now() })
    return { id }
  },
} satisfies Endpoints
