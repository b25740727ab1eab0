/*
 * Answers the app's requests about group meals: the channel's lists, the groups open for one meal,
 * a single group, and the option to complete a group at once. The channel's lists are built
 * elsewhere and at most paged here. The open groups and the single group both go through
 * groupShown, so the app reads them in one form.
 */
import { yuan } from '../orders/basket'
import { pastOrders } from '../orders/past'
import { page, refuse, type Call, type Endpoints } from '../protocol/call'
import { allGoods } from '../shops/catalogue'
import { visitor } from '../users/records'
import { cates, meals, nearbyGroups, recommended } from './channel'
import { groups, openGroups } from './neighbours'
import { AT_ONCE, groupShown } from './records'

/**
 * A missing id gives NaN, which equals no group's id: the list then keeps its order, and the
 * detail is refused.
 */
const named = ({ fields }: Call) => Number(fields.groupon_open_id)

export default {
  '/groupon/goodList': call => page(meals(call), call),
  '/groupon/cateList': () => cates,
  '/groupon/recommendShops': recommended,
  '/groupon/nearOpenList': call => page(nearbyGroups(call), call),

  /** The groups that the customer could join, with the one they were invited to on top. */
  '/groupon/openList': call => {
    const { operator, fields } = call
    // The app names the groupon's id here, not the good's.
    const good = allGoods(operator).find(({ groupon }) => String(groupon?.id) === fields.groupon_id)
    if (!good) return refuse('拼团活动不存在')
    const uid = visitor(call)?.uid
    // The invited group counts as 1 and the others as 0, which moves it to the front; the sort is
    // stable, so the rest keep their order.
    return openGroups(operator, good)
      .filter(({ members }) => !members.some(({ user_id }) => user_id === uid))
      .toSorted((one, other) => Number(other.id === named(call)) - Number(one.id === named(call)))
      .map(group => groupShown(group, operator.now()))
  },
  '/groupon/openDetail': call => {
    const { operator } = call
    pastOrders(operator) // They bring their groups with them.
    const group = groups(operator).find(({ id }) => id === named(call))
    // The lookup isn't limited to open groups, so complete and failed ones can be viewed too.
    return group ? groupShown(group, operator.now()) : refuse('该团不存在')
  },

  '/groupon/getConfig': () => ({
    pdb_service_info: '使用拼单宝后无需等待他人参团，支付成功即成团，商家立即备餐。',
  }),
  '/groupon/getPdbAmount': () => ({ pdb_amount: yuan(AT_ONCE) }),
} satisfies Endpoints
