import type { ApiReply } from '@/api/service'
import { submitted, unanswered } from '@/common/action'
import { changing, type gone } from '@/common/changes'
import { upToDate } from '@/common/loading'
import type { Board, Post } from '@/modules/posts'
import { showToast } from '@/platform/dialog/dialog'
import type { Code } from '@/store/types'

/**
 * Sends a change of a post. If the answer tells how that is now, `newsOf` finds it there, and the screen can
 * be used meanwhile.
 */
export const sendChange = <T>(
  { name: kind }: Board,
  { id }: Post,
  ask: (id: Code) => Promise<ApiReply<T>>,
  text = '请稍等...',
  newsOf?: (answer: T) => Partial<Post> | undefined,
) => {
  const news = ({ status, data }: ApiReply<T>) => (status === 1 ? newsOf?.(data) : undefined)
  return submitted(() => changing({ kind, id }, ask(id), news), text, !newsOf)
}

/**
 * For what the same request turns on and off. Once it is known what came of what was sent before, perhaps from
 * another screen, this tells whether the post still looks as it did when it was tapped.
 */
export async function stillLooks({ name: kind }: Board, { id }: Post, look: () => boolean) {
  const before = look()
  await upToDate({ kind, id }).catch(unanswered)
  return look() === before
}

/** Sends one and says that it is done. */
export async function change(
  { name: kind }: Board,
  { id }: Post,
  ask: () => Promise<ApiReply>,
  done: string,
  newsOf?: typeof gone,
) {
  await submitted(() => changing({ kind, id }, ask(), newsOf), '请稍等...')
  showToast(done)
}
