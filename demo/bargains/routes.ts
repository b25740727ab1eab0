import { boughtIn } from '../deals/left'
import { refuse, type Endpoints } from '../protocol/call'
import { allGoods } from '../shops/catalogue'
import { signedIn } from '../users/records'
import { cuts, runningCut } from './records'

const FIRST_ID = 60_001

export default {
  '/bargain/createOpen': call => {
    const { operator, fields } = call
    const { uid } = signedIn(call)
    const good = allGoods(operator).find(
      ({ bargain }) => String(bargain?.id) === fields.bargain_good_id,
    )
    if (!good?.bargain) return refuse('砍价活动不存在')
    const { limit_buys } = good.bargain
    if (limit_buys && boughtIn(operator, good, 'bargain', { uid }) >= limit_buys)
      refuse(`每人限购${limit_buys}${good.unit}，您已买过`)
    if (runningCut(operator, good, uid)) refuse('您已发起过砍价，快去邀请好友吧')
    const id = FIRST_ID + cuts(operator).length
    cuts(operator).push({ id, uid, good, started_at: operator.now() })
    return { id }
  },
} satisfies Endpoints
