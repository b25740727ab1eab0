/** A comment that quick tags can add to. */
export interface Comment {
  /** The text to send, in which each tag ends with a comma. */
  comment: string
  /** The text in the input, which hides the comma after the last tag. */
  shown: string
  tags: string[]
}

const blame = ['骚扰威胁', '送达超时', '仪表不整', '送错餐品', '洒落餐品', '态度不好']
const praise = ['风雨无阻', '快速准时', '货品完好', '礼貌热情', '仪表整洁', '穿戴工服']

export const tagsFor = (score: number) => (score <= 2 ? blame : praise)

export const tagsIn = (comment: string) =>
  [...blame, ...praise].filter(tag => comment.includes(`${tag}，`))

export function flipTag({ comment, tags }: Comment, tag: string): Comment {
  const words = `${tag}，`
  const wasOn = tags.includes(tag)
  if (wasOn) comment = comment.replace(words, '')
  else if (!comment.includes(words)) comment += words
  return {
    comment,
    shown: comment.replace(/，$/, ''),
    tags: wasOn ? tags.filter(other => other !== tag) : [...tags, tag],
  }
}
