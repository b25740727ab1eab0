/*
 * Turns a submitted form into a stored post and carries it through payment and review. `add`
 * checks everything before it stores the post; a free post goes to `submit` at once, and one with
 * a price waits at status 0 until the payment side calls `paid`. Review then runs on the
 * operator's timer and approves or refuses. Importing the module also registers the payment
 * handlers for both boards.
 */
import { growBy } from '../levels/tasks'
import { typedCents } from '../orders/basket'
import { payables } from '../payment/records'
import { refuse, type Call } from '../protocol/call'
import type { Operator } from '../protocol/operator'
import { uploads } from '../uploads/records'
import { signedIn } from '../users/records'
import { chosen, draft, feeOf, type Entry, type Post } from './post'
import { posts } from './records'
import { openTask } from './tasks'
import { typeOf, type Board, type PostType } from './types'

/** Who may not publish on the campus board. */
export const barred = [20_003]

/** Seconds until a post has been reviewed. */
const REVIEW = 20

const MOST_PICTURES = 18

/**
 * Missing text is parsed as '' and fails like broken JSON, so both give the same refusal. Text
 * that parses to anything but a list is refused too.
 */
const readEntries = (json = ''): Entry[] => {
  try {
    const entries: unknown = JSON.parse(json)
    return Array.isArray(entries) ? entries : refuse('内容格式不对')
  } catch {
    return refuse('内容格式不对')
  }
}

/**
 * A contact is an object and counts by its inner `value`, so { value: '' } is empty; plain values
 * are judged themselves.
 */
const isEmpty = (value: unknown) =>
  Array.isArray(value) ? !value.length : !(Object(value).value ?? value)

/** The path of a picture without the style in which the app has shown it. */
const plain = (path: unknown) => String(path).replace(/@!.*$/, '')

/** A picture counts if it was uploaded for this post, or stands in an earlier one of the customer's. */
function checkPictures({ operator }: Call, uid: number, value: unknown) {
  const paths = Array.isArray(value) ? value.map(plain) : []
  if (paths.length > MOST_PICTURES) refuse(`最多上传${MOST_PICTURES}张图片`)
  // A path already shown in some post must appear in one of this customer's; the uploads decide
  // only for paths that are in no post yet.
  const isTheirs = (path: string) => {
    const shownIn = posts(operator).filter(({ contents }) =>
      contents.some(entry => Array.isArray(entry.value) && entry.value.map(plain).includes(path)),
    )
    return shownIn.length ? shownIn.some(post => post.uid === uid) : uploads(operator).has(path)
  }
  if (!paths.every(isTheirs)) refuse('图片不存在，请重新上传')
  return value || []
}

function check(call: Call, uid: number, type: PostType, entries: Entry[]) {
  // Walks the items of the type, not what was sent, so unknown entries drop out and the names come
  // from the type. The second item of type 12 has id 1201.
  return type.items.map(([kind, form_name, label_name, more], at): Entry => {
    const form_id = type.id * 100 + at
    const sent = entries.find(entry => Number(entry?.form_id) === form_id)?.value ?? ''
    if (more?.is_required && isEmpty(sent)) refuse(`请填写${label_name}`)
    return { form_id, form_name, value: kind === 'image' ? checkPictures(call, uid, sent) : sent }
  })
}

function rewardOf(type: PostType, sent?: string) {
  if (!type.items.some(([, name]) => name === 'reward_money')) return 0
  const reward = typedCents(sent)
  // In cents, with both ends allowed: 1 yuan is 100 and 500 yuan is 50000.
  if (reward < 100 || reward > 50_000) refuse('报酬要在 1 到 500 元之间，最多两位小数')
  return reward
}

export function add(board: Board, call: Call) {
  const { operator, fields } = call
  const { uid } = signedIn(call)
  if (board === 'campus' && barred.includes(uid)) refuse('你已被拉黑，请联系站长处理')
  const type = typeOf(board, fields.type_id) ?? refuse('请选择发布类型')
  const publish = chosen(type.publish_fee, Number(fields.publish_day))
  if (type.publish_fee.length && !publish) refuse('请选择发布天数')
  // An unknown number of days on top is no error: it gives undefined, which adds 0 to the fee and
  // leaves `topDays` at 0.
  const top = chosen(type.top_fee, Number(fields.top_day))
  const reward = rewardOf(type, fields.reward_money)
  // The length gives the next free id because removal only marks a post and keeps it in the list.
  const post: Post = {
    ...draft(type, uid, operator.now()),
    id: 620_001 + posts(operator).length,
    contents: check(call, uid, type, readEntries(fields.contents)),
    user_name: type.is_anonymous ? (fields.user_name ?? '').trim().slice(0, 20) : '',
    tags: (fields.tags ?? '').split(',').filter(tag => type.tags.includes(tag)),
    reward,
    fee: feeOf(reward, publish, top),
    days: publish?.day ?? 0,
    topDays: top?.day ?? 0,
  }
  posts(operator).push(post)
  if (!post.fee) submit(operator, post)
  return { id: post.id, total_fee: (post.fee / 100).toFixed(2) }
}

/** Hands a post to the reviewers, who refuse what says "测试". */
function submit(operator: Operator, post: Post) {
  post.status = 10
  if (post.type.is_task) post.task_status = 10
  operator.after(REVIEW, () => {
    // The publisher may have cancelled meanwhile, which sets 50.
    if (post.status !== 10) return
    if (JSON.stringify(post.contents).includes('测试')) {
      post.status = post.type.board === 'social' ? 30 : 15
      post.verify_remark = '这里只发真实的信息，测试内容请不要提交'
      return
    }
    post.status = 20
    // The days on top count from here, not from publication.
    post.approved_at = operator.now()
    growBy(operator, post.uid, post.type.board === 'social' ? 'publish_info' : 'publish_campus')
    if (post.type.is_task) openTask(operator, post)
  })
}

const payable: (typeof payables)[string] = {
  bill(operator, id) {
    const post = unpaid(operator, id)
    return post && { title: `发布${post.type.name}`, amount: post.fee / 100 }
  },
  paid(operator, id) {
    const post = unpaid(operator, id)
    if (post) submit(operator, post)
  },
}
payables['social-info'] = payable
payables['campus-info'] = payable

/**
 * Status leaves 0 on submission, so a second payment finds nothing to bill.
 */
const unpaid = (operator: Operator, id: string) =>
  posts(operator).find(post => String(post.id) === id && post.status === 0 && !post.isRemoved)
