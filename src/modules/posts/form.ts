import { isOne, same } from '@/common/values'
import type { Code } from '@/store/types'
import type { Board } from './board'
import { kindOf } from './form-kinds'
import type { FeeOption, Post, PostFormItem, PostType } from './records'

declare module '@/common/hand-over' {
  interface HandOvers {
    /** Posts being written, by their board, their type and the post that they repeat. */
    postDrafts: Record<string, PostDraft>
  }
}

export interface PostDraft {
  /** By `answerKey`. Each kind of item has answers of its own shape. */
  answers: Record<string, unknown>
  tags: string[]
  /** The name under which an anonymous post is shown. */
  user_name: string
  publish_day: Code
  top_day: Code
}

/** An item that has changed its kind since the draft was kept starts anew. */
export const answerKey = ({ id, assembly }: PostFormItem) => `${id}:${assembly.type}`

export const tagsOf = ({ publishing }: Board, type: PostType) => type[publishing.tags] ?? []

const offered = (options: FeeOption[] | null | undefined, day?: Code) =>
  options?.find(option => same(option.day, day))?.day

interface Sources {
  earlier?: Post
  /** What was entered before. */
  kept?: PostDraft
}

export function startDraft(board: Board, type: PostType, { earlier, kept }: Sources): PostDraft {
  const start = (item: PostFormItem) => {
    const entry = earlier?.contents.find(({ form_id }) => same(form_id, item.id))
    return kindOf(item).start({ item, entry, earlier })
  }
  const items = type.forms ?? []
  const earlierTags = board.publishing.keepsTags ? earlier?.tags : undefined
  const marked = kept?.tags ?? earlierTags ?? []
  return {
    answers: Object.fromEntries(
      items.map(item => [answerKey(item), kept?.answers[answerKey(item)] ?? start(item)]),
    ),
    tags: tagsOf(board, type).filter(tag => marked.includes(tag)),
    user_name: kept?.user_name ?? ((isOne(type.is_anonymous) && earlier?.user_name) || ''),
    publish_day: offered(type.publish_fee, kept?.publish_day) ?? type.publish_fee?.[0]?.day ?? 0,
    top_day: offered(type.top_fee, kept?.top_day) ?? 0,
  }
}

/** The first item that must still be filled in. */
export const missingItem = ({ forms }: PostType, { answers }: PostDraft) =>
  forms?.find(item => isOne(item.is_required) && !kindOf(item).isFilled(answers[answerKey(item)]))

/** Uploads the pictures and returns the post as the board's server takes it. */
export async function written(board: Board, type: PostType, type_id: Code, draft: PostDraft) {
  const { answers, top_day, publish_day, user_name, tags } = draft
  const contents = []
  const beside = { start_time: '', end_time: '', reward_money: '' }
  for (const item of type.forms ?? []) {
    const kind = kindOf(item)
    const answer = answers[answerKey(item)]
    const value = await kind.sent(answer, board.upload)
    contents.push({ form_id: item.id, form_name: item.assembly.form_name, value })
    Object.assign(beside, kind.beside?.(answer, item))
  }
  return {
    contents: JSON.stringify(contents),
    top_day,
    publish_day,
    type_id,
    user_name,
    tags,
    is_anonymous: type.is_anonymous ?? 0,
    longId: '',
    ...(board.tasks && beside),
  }
}
