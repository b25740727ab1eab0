/*
 * Builds the posts that exist before anybody publishes. It flattens the story collections into one
 * list, pairs each story with its post type and lets `make` fill in what the story leaves out. The
 * made-up values are worked out from the story's position and the operator's clock, not from
 * chance, so the same stories give the same post ids, likes and visits.
 */
import { writtenDay, type Operator } from '../protocol/operator'
import { neighbours, uidOf } from './people'
import { chosen, commentId, draft, feeOf, type Post } from './post'
import { campusLife } from './stories/campus'
import { goods } from './stories/goods'
import { homes } from './stories/homes'
import { neighbourhood } from './stories/neighbours'
import { own, taken } from './stories/own'
import type { Stories, Story } from './stories/story'
import { tasks } from './stories/tasks'
import { wall } from './stories/wall'
import { types, type PostType } from './types'

const HOUR = 3600
const DAY = 24 * HOUR

/**
 * The order matters: ids are 610001 plus the position, so a story put in the middle shifts the ids
 * after it.
 */
const stories: Stories[] = [homes, goods, neighbourhood, campusLife, wall, tasks, own, taken]

const uid = (who: Story['by']) => (typeof who === 'number' ? who : uidOf(who))

/** What somebody filled into the form, by item. */
function answers({ by, title, contents, photos, says, reward }: Story, operator: Operator) {
  // `date_range` holds days counted from now and must become written dates, so it is kept out of
  // `rest`, which is spread last and would overwrite them.
  const { date_range, ...rest } = says ?? {}
  const day = (from: unknown) => writtenDay(operator.now() + Number(from) * DAY)
  return {
    title,
    contents,
    image: photos?.split(' ').map(photo => `/posts/${photo}.png`),
    connect_input: {
      value: `139000071${String(uid(by)).slice(-2)}`,
      phone_is_wx_num: uid(by) % 3 > 0,
    },
    reward_money: reward && String(reward),
    date_range: Array.isArray(date_range) && date_range.map(day).join(' - '),
    ...rest,
  } as Record<string, unknown>
}

/** Comments are spread over a post's first day. */
function comments({ talk = [], ago }: Story, posted: number) {
  // Dividing by one more than the number of comments keeps the last one inside the span. With
  // three comments on a post 48 hours old the pause is 86400 / 4 = 21600 seconds, so they come
  // after 6, 12 and 18 hours.
  const pause = Math.min(ago * HOUR, DAY) / (talk.length + 1)
  return talk.map(([who, content], index) => ({
    id: commentId(),
    uid: uidOf(who),
    content,
    time: Math.floor(posted + (index + 1) * pause),
  }))
}

function make(operator: Operator, type: PostType, story: Story, index: number): Post {
  const { by, ago, likes = 0, taker, refund, top = 0 } = story
  const reward = Math.round((story.reward ?? 0) * 100)
  const { user_name = '', tags = [], status = 20, refund_status = 0, verify_remark = '' } = story
  const posted = Math.floor(operator.now() - ago * HOUR) - ((index * 613) % 900)
  const said = answers(story, operator)
  // Each neighbour stands in this list once, and it starts five places further on for each post,
  // so likes are not always from the same people.
  const fans = neighbours.map((_, at) => neighbours[(at + index * 5) % neighbours.length].uid)
  return {
    ...draft(type, uid(by), posted),
    id: 610_001 + index,
    user_name,
    contents: type.items.map(([, form_name], at) => ({
      form_id: type.id * 100 + at,
      form_name,
      value: said[form_name] || '',
    })),
    tags,
    status,
    task_status: story.task_status ?? (type.is_task ? 10 : 0),
    refund_status,
    refunds: refund ? [{ remarks: refund, time: posted + (ago * HOUR) / 2 }] : [],
    taker: taker && uid(taker),
    take_at: taker ? Math.floor(posted + (ago * HOUR) / 4) : 0,
    reward,
    fee: feeOf(reward, type.publish_fee[0], chosen(type.top_fee, top)),
    topDays: top,
    approved_at: status === 20 ? posted + 600 : 0,
    verify_remark,
    visits: likes * 23 + 12 + (index % 17),
    likes: fans.slice(0, likes),
    comments: comments(story, posted),
    stickers: (story.stickers?.split(' ') ?? []).map((content, at) => ({
      uid: fans[at],
      content,
      time: posted + (at + 1) * 60,
    })),
  }
}

/**
 * Integer keys come out of `Object.entries` in ascending order, so the stories of one collection
 * go by type id, however they are written down.
 */
export const seed = (operator: Operator) =>
  stories
    .flatMap(Object.entries)
    .flatMap(([id, told]) =>
      told.map((story: Story) => ({ type: types.find(type => String(type.id) === id)!, story })),
    )
    .map(({ type, story }, index) => make(operator, type, story, index))
