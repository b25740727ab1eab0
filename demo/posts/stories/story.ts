import type { Name } from '../people'
import type { Post } from '../post'

type Kept = 'user_name' | 'tags' | 'status' | 'task_status' | 'refund_status' | 'verify_remark'

/** A post as the seed tells it. Whatever it leaves out is made up. */
export interface Story extends Partial<Pick<Post, Kept>> {
  /** A neighbour, or a uid: 0 is somebody who has closed their account. */
  by: Name | number
  /** Hours ago. */
  ago: number
  title?: string
  contents: string
  /** By the names of `pictures/photos`, with spaces between them. */
  photos?: string
  /** Other form items, by name. They replace what would be made up. */
  says?: Record<string, unknown>
  /** For how many days it stays on top. */
  top?: number
  likes?: number
  talk?: [Name, string][]
  /** The names of quick comments, with spaces between them. */
  stickers?: string
  /** Yuan. */
  reward?: number
  taker?: Name | number
  /** Why the publisher wants the money back. */
  refund?: string
}

/** Stories by the type of the post. */
export type Stories = Record<number, Story[]>
