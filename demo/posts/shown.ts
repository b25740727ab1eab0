/*
 * Translates stored posts and post types into the fields the app receives. `shown` depends on who
 * is asking, since the marks for liking and collecting are worked out for the caller, and on the
 * operator's clock for ages and the place on top. Cents go through `yuan`, and uids are joined
 * with member details. Campus posts get extra fields for tasks, refunds and stickers.
 */
import { markOf } from '../enterprise/records'
import { yuan } from '../orders/basket'
import type { Call } from '../protocol/call'
import { written } from '../protocol/operator'
import { visitor } from '../users/records'
import { ago } from './ago'
import { memberOf } from './people'
import { isTop, longId, refundId, type Post } from './post'
import { stickerAddress } from './stickers'
import type { PostType } from './types'

/** Pictures and contacts are kept as JSON text. */
const kept = (value: unknown) => (typeof value === 'object' ? JSON.stringify(value) : value)

/**
 * Must match the ids that `check` and `make` give to entries, since `shown` subtracts the same
 * base to find the item again.
 */
const formItemId = ({ id }: PostType, at: number) => id * 100 + at

/**
 * `more` is spread after the defaults, so an item can replace `is_required` or the tips. The two
 * boards get their tags under different keys.
 */
export const typeShown = (type: PostType) => ({
  id: type.id,
  name: type.name,
  description: type.description,
  image: type.image,
  is_anonymous: type.is_anonymous,
  ...(type.board === 'campus'
    ? { is_task: type.is_task, tags_array: type.tags }
    : { tags_text: type.tags }),
  publish_fee: type.publish_fee,
  top_fee: type.top_fee,
  forms: type.items.map(([kind, form_name, label_name, more], at) => ({
    id: formItemId(type, at),
    label_name,
    tips_text: '',
    is_required: 0,
    field: '',
    ...more,
    assembly: { type: kind, form_name },
  })),
})

/** A post as the caller sees it. */
export function shown(call: Call, post: Post) {
  const { operator } = call
  const { type } = post
  // Undefined for somebody not signed in, who then gets `zan` as [] and `collect` as null, the
  // same as somebody who has done neither.
  const viewer = visitor(call)
  const user = (uid: number) => memberOf(operator, uid)
  // Stays undefined if the form has no contact; `link_phone` is then ''.
  const contact = post.contents.find(({ form_name }) => form_name === 'connect_input')?.value
  return {
    id: post.id,
    long_id: longId(post),
    user_id: post.uid,
    type_id: type.id,
    type: { id: type.id, name: type.name },
    member: user(post.uid),
    is_anonymous: type.is_anonymous,
    user_name: post.user_name,
    // The mark would tell who wrote an anonymous post.
    company: type.is_anonymous ? [] : markOf(operator, post.uid),
    created_at: ago(post.created_at, operator.now()),
    status: post.status,
    verify_remark: post.verify_remark,
    is_top: isTop(operator, post) ? 1 : 0,
    tags: post.tags,
    contents: post.contents.map(({ form_id, form_name, value }) => {
      // Entry 1201 of type 12 belongs to item 1201 - 1200 = 1. If there is no item at that place,
      // the label and kind stay empty.
      const [kind = '', , label_name = ''] = type.items[form_id - type.id * 100] ?? []
      return {
        form_id,
        key: form_name,
        value: kept(value),
        form: { label_name },
        assembly: { form_name, type: kind },
      }
    }),
    total_fee: yuan(post.fee),
    visit_counts: post.visits,
    zan_counts: post.likes.length,
    zans: post.likes.map(uid => ({ user_id: uid, user: user(uid) })),
    zan: viewer && post.likes.includes(viewer.uid) ? { id: post.id } : [],
    collect: viewer && post.collectors.includes(viewer.uid) ? { id: post.id } : null,
    comments: post.comments.map(({ id, uid, content, time }) => ({
      id,
      entity_id: post.id,
      content,
      updated_at: ago(time, operator.now()),
      user: user(uid),
    })),
    refund_status: post.refund_status,
    ...(type.board === 'campus' && {
      comment_count: post.comments.length,
      faceComments: post.stickers.toReversed().map(({ content }) => ({
        content: stickerAddress(call.origin, content),
      })),
      face_comment_count: post.stickers.length,
      is_task: type.is_task,
      task_status: post.task_status,
      refunds: post.refunds.map(({ remarks, time }) => ({ remarks, created_at: written(time) })),
      refund_id: post.refunds.length ? refundId(post) : 0,
      reward_money: yuan(post.reward),
      take_at: post.take_at,
      link_name: memberName(call, post),
      link_phone: Object(contact).value ?? '',
    }),
  }
}

/**
 * Without a `nick_name` the campus field `link_name` becomes '' and is still sent.
 */
const memberName = ({ operator }: Call, { uid }: Post) =>
  (memberOf(operator, uid) as { nick_name?: string }).nick_name ?? ''
