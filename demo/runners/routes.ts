/*
 * Answers the app's calls about runners: the list by distance, one runner's page, and giving or
 * taking back a like. A like is a text mark in a set kept per operator, and the page adds the
 * marks to the runner's earlier likes.
 */
import { refuse, type Call, type Endpoints } from '../protocol/call'
import { signedIn, visitor } from '../users/records'
import type { Runner } from './people'
import { likes, runnerOf, runnersNear } from './records'

/**
 * Gives '30007:20001' for runner 30_007 and customer 20001. Without a customer it ends in
 * 'undefined', which matches no stored mark, since marks are stored only for signed-in customers.
 */
const markOf = (runner: Runner, customer?: { uid: number }) => `${runner.uid}:${customer?.uid}`

function shownRunner(call: Call, runner: Runner) {
  const { uid, nick_name, is_work, is_online, profile, done, rate, minutes } = runner
  const all = [...likes(call.operator)]
  // The colon belongs to the prefix: without it, uid 3001 would also count the marks of 30012.
  const more = all.filter(mark => mark.startsWith(`${uid}:`)).length
  return {
    rider: {
      id: uid - 30_000,
      user_id: uid,
      is_work,
      is_online,
      zan_count: runner.likes + more,
      profile,
      user: { nick_name },
    },
    zan_log: all.includes(markOf(runner, visitor(call))),
    summary: { order_count: done, good_rate: rate, online_time: minutes },
  }
}

export default {
  '/customer/riderDistanceList': call =>
    runnersNear(call).map(({ runner, away }) => ({
      uid: runner.uid,
      nick_name: runner.nick_name,
      distance: away ?? '',
      is_online: runner.is_online,
      rider: { position: runner.position, is_work: runner.is_work },
      profile: runner.profile,
    })),

  '/customer/riderInfo': call => shownRunner(call, runnerOf(call)),
  '/customer/riderZan': call => {
    const mark = markOf(runnerOf(call), signedIn(call))
    // Adding to a set twice changes nothing, so the repeat has to be noticed before the mark is
    // added.
    if (likes(call.operator).has(mark)) refuse('您已经点过赞了')
    likes(call.operator).add(mark)
  },
  '/customer/riderZanCancel': call => {
    const mark = markOf(runnerOf(call), signedIn(call))
    // `delete` tells whether the mark was there, so one call both checks and removes it.
    if (!likes(call.operator).delete(mark)) refuse('您还没有点过赞')
  },
} satisfies Endpoints
