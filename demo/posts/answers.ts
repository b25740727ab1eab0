import type { Operator } from '../protocol/operator'
import { isNeighbour } from './people'
import { commentId, type Post } from './post'

/** What a neighbour answers, by what they are asked. Nobody says the same thing twice under a post. */
const answers: [asked: RegExp, says: string[]][] = [
  [/多少钱|价格|便宜|砍价|优惠/, ['价格可以商量，打电话说更快', '给个诚心价，合适就定了']],
  [/还在|还有|还能/, ['还在的，想要就直接联系我', '在的，先到先得']],
  [
    /什么时候|几点|时间|周末|今天|明天/,
    ['平时晚上七点以后，周末全天都行', '时间随你，提前说一声就好'],
  ],
  [/哪里|哪儿|在哪|地址|位置|远/, ['不好找，到了给我打电话，我出来接你']],
  [/谢|感谢|辛苦/, ['不客气，都是邻居', '应该的']],
  [/吗|呢|怎么|多久|多大|[?？]/, ['这个我确认一下，晚点回你', '一两句说不清，方便的话打个电话']],
  [/./, ['收到，谢谢留言', '哈哈，说得对', '谢谢支持']],
]

const SECONDS = 30

/** Whoever plays no neighbour gets an answer from the neighbour who wrote the post. */
export function answerLater(operator: Operator, post: Post, id: number) {
  const comment = post.comments.find(comment => comment.id === id)
  if (!comment || !isNeighbour(post.uid) || isNeighbour(comment.uid)) return
  const time = operator.now() + SECONDS
  operator.after(SECONDS, () => {
    if (post.isRemoved || !post.comments.includes(comment)) return
    const isNew = (content: string) => !post.comments.some(said => said.content === content)
    const [, says] = answers.find(([asked]) => asked.test(comment.content)) ?? []
    const content = says?.find(isNew)
    if (content) post.comments.push({ id: commentId(), uid: post.uid, content, time })
  })
}
