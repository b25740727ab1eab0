/*
 * Answers the requests for bargains, where friends bring down the price of goods. `createOpen`
 * adds a cut with the neighbours' help already planned, and friends join it through `userBargain`.
 * No current price is stored: `progressOf` works it out from the helpers whose time has come.
 * Running and ended cuts share the operator's one list, and `isRunning` tells them apart.
 */
import { bargainKinds } from '../deals/offers'
import { boughtIn } from '../deals/left'
import { readPosition } from '../maps/position'
import { pageWithin, refuse, type Call, type Endpoints } from '../protocol/call'
import { allGoods, shops } from '../shops/catalogue'
import { signedIn } from '../users/records'
import { zoneOf, zonesAround } from '../zones/records'
import { FIRST_ID } from './earlier'
import { helping, progressOf } from './helpers'
import { cuts, isRunning, runningCut } from './records'
import { memberShown, offerShown, taskShown } from './shown'

/** The part of what is left that a customer cuts off. */
const PART = 0.1
/**
 * Holds for goods with `is_new_user_critical`. With 10.00 yuan left a newcomer cuts off 4.00,
 * others 1.00. Whoever is number `last_finish_count` takes all that is left instead.
 */
const NEWCOMERS_PART = 0.4

/**
 * "全部" gets id 0 and the kinds count from 1. The goods list skips id 0 when it looks up the kind,
 * so that choice filters nothing.
 */
const cates = ['全部', ...bargainKinds].map((name, id) => ({ id, name }))

const cutNamed = ({ operator, fields }: Call) =>
  cuts(operator).find(({ id }) => String(id) === fields.bargain_open_id) ?? refuse('砍价活动不存在')

function isHere(call: Call) {
  const position = readPosition(call.fields.position, 'lng,lat')
  return position && zonesAround(call, position).some(({ serves }) => serves)
}

export default {
  '/bargain/config': () => ({
    share_title: '好东西一起砍，砍到最低带回家',
    share_image: '/fixed/buyer/bargain-share.png',
    share_poster: '/fixed/buyer/bargain/poster.png',
    index_icon: '',
  }),

  '/bargain/cates': () => cates,

  '/bargain/goods': call => {
    const { operator, fields } = call
    const { zone_id } = zoneOf(call)
    const kind = cates.find(({ id }) => id && String(id) === fields.cate_id)?.name
    const offers = shops(operator)
      .filter(({ zones }) => zones.includes(zone_id))
      .flatMap(({ goods }) => goods)
      .filter(({ bargain }) => bargain && (!kind || bargain.kind === kind))
      .filter(({ title }) => title.includes(fields.keyword ?? ''))
      .map(good => offerShown(operator, good))
    return pageWithin(offers, call)
  },

  '/bargain/createOpen': call => {
    const { operator, fields } = call
    const { uid, nick_name } = signedIn(call)
    const good = allGoods(operator).find(
      ({ bargain }) => String(bargain?.id) === fields.bargain_good_id,
    )
    if (!good?.bargain) return refuse('砍价活动不存在')
    const { limit_buys } = good.bargain
    // A limit of 0 means that there is none.
    if (limit_buys && boughtIn(operator, good, 'bargain', { uid }) >= limit_buys)
      refuse(`每人限购${limit_buys}${good.unit}，您已买过`)
    // A customer has at most one running cut for the same goods, but can begin anew once it has
    // ended.
    if (runningCut(operator, good, uid)) refuse('您已发起过砍价，快去邀请好友吧')
    // The earlier cuts number on from `FIRST_ID` without gaps, so the length gives the next free
    // id: after 60001 to 60005 comes 60006. Removing a cut from the list would make ids repeat.
    const id = FIRST_ID + cuts(operator).length
    const started_at = operator.now()
    cuts(operator).push({ id, uid, nick_name, good, started_at, helpers: helping(started_at) })
    return { id }
  },

  '/bargain/openDetail': call => taskShown(call.operator, cutNamed(call)),

  '/bargain/openDetailLogin': call => {
    const { uid } = signedIn(call)
    const cut = cutNamed(call)
    const hasHelped = cut.helpers.some(helper => helper.uid === uid)
    return { ...taskShown(call.operator, cut), is_user_bargain: hasHelped ? 1 : 0 }
  },

  '/bargain/myOpen': call => {
    const { uid } = signedIn(call)
    const { operator, fields } = call
    // Status "1" asks for running cuts, anything else for ended ones. Sorting makes a copy, so the
    // stored order stays.
    const mine = cuts(operator)
      .filter(cut => cut.uid === uid && isRunning(operator, cut) === (fields.status === '1'))
      .toSorted((one, other) => other.started_at - one.started_at)
    return pageWithin(
      mine.map(cut => taskShown(operator, cut)),
      call,
    )
  },

  '/bargain/userBargain': call => {
    const { operator } = call
    const { uid, nick_name, avatar_url, is_first } = signedIn(call)
    const cut = cutNamed(call)
    const { is_new_user_critical, open_zone_limit } = cut.good.bargain!
    const now = operator.now()
    if (cut.uid === uid) refuse('自己的价要靠朋友来砍，快去邀请好友吧')
    if (!isRunning(operator, cut)) refuse('砍价已结束')
    if (cut.helpers.some(helper => helper.uid === uid)) refuse('您已经帮忙砍过一刀了')
    if (open_zone_limit && !isHere(call)) refuse('只有同城好友才能帮忙，请打开定位后再试')
    // Must come before the push. `progressOf` drops a helper who cuts off nothing, and the last
    // member below would then be somebody else.
    if (!progressOf(cut, now).left) refuse('已经砍到最低价，快叫好友去下单吧')
    const isNew = !is_first
    const part = isNew && is_new_user_critical ? NEWCOMERS_PART : PART
    cut.helpers.push({ uid, user: { nick_name, avatar_url }, helped_at: now, part, isNew })
    // Neighbours planned for later don't count yet, and equal times keep the order of the list, so
    // the last member is this friend. Say 10.00 yuan were left at the start and one neighbour has
    // cut off 3.50: a friend's part of 0.1 is then 0.65.
    const { members } = progressOf(cut, now)
    return { bargain_member: memberShown(cut, members.at(-1)!, members.length - 1) }
  },
} satisfies Endpoints
