import { draft, longId, type Post } from '../demo/posts/post'
import { posts } from '../demo/posts/records'
import { types } from '../demo/posts/types'
import type { Operator } from '../demo/protocol/operator'

/** Puts a post on its board, approved unless it says otherwise. `says` goes by the form items' names. */
export function publish(
  operator: Operator,
  typeId: number,
  uid: number,
  { says = {}, ...more }: Partial<Post> & { says?: Record<string, unknown> } = {},
) {
  const type = types.find(({ id }) => id === typeId)!
  const post: Post = {
    ...draft(type, uid, operator.now()),
    id: 690_001 + posts(operator).length,
    status: 20,
    contents: type.items.map(([, form_name], at) => ({
      form_id: type.id * 100 + at,
      form_name,
      value: says[form_name] ?? '',
    })),
    // The operator changes it, and a row of a table may come to its flow twice.
    ...structuredClone(more),
  }
  posts(operator).push(post)
  return post
}

export const detailOf = (post: Post) =>
  post.type.board === 'social'
    ? `/pagesSocialInfo/service-order-detail/service-order-detail?long_id=${longId(post)}`
    : `/pagesCampusInfo/service-order-detail?long_id=${longId(post)}`
