import type { Operator } from '../protocol/operator'
import { neighbours } from './people'
import { commentId, draft, type Post } from './post'
import { types } from './types'

/** The seeded customer, who has posts of their own. */
const OWN = 20_001

interface Seed extends Partial<Omit<Post, 'contents' | 'type'>> {
  type: number
  /** By the name of the form item. Pictures are named without their folder. */
  says: Record<string, unknown>
  hoursAgo: number
  talk?: [author: number, text: string][]
}

const contact = { value: '13900007100', phone_is_wx_num: true }

const seeds: Seed[] = [
  {
    type: 11,
    hoursAgo: 2,
    topDays: 7,
    says: {
      title: '槐荫街两室一厅，南北通透',
      way: '出租',
      fittings: '电梯,空调',
      contents: '三楼，走路五分钟到菜场和公交站。家具齐全，拎包就能住。\n押一付三，房东直租。',
      image: ['/posts/sofa.png', '/posts/bed.png', '/posts/cooking.png', '/posts/window.png'],
      connect_input: contact,
    },
    tags: ['房东直租', '近菜场'],
    likes: [41_002, 41_003],
    talk: [
      [1, '请问可以养猫吗？'],
      [0, '可以的，我们家也有猫'],
    ],
  },
  {
    type: 12,
    hoursAgo: 5,
    says: {
      title: '儿童自行车',
      contents: '孩子长高了骑不了，轮子都好的。',
      image: ['/posts/bicycle.png'],
      connect_input: contact,
    },
    tags: ['自提'],
  },
  {
    type: 13,
    hoursAgo: 8,
    says: { contents: '今天第一次自己修好了水龙头，没人可以炫耀，来这里说一声。' },
  },
  {
    type: 31,
    hoursAgo: 1,
    reward: 500,
    task_status: 10,
    says: {
      title: '南门驿站取两个小件',
      contents: '取件码私聊，送到 6 号楼 302。',
      date_range: '2026-12-26 - 2026-12-28',
      reward_money: '5',
      connect_input: contact,
    },
    tags: ['小件'],
  },
  {
    type: 33,
    hoursAgo: 6,
    says: { title: '高数上册', contents: '只有前三章有笔记。', image: ['/posts/books.png'] },
    tags: ['九成新'],
  },
  { type: 34, hoursAgo: 9, says: { contents: '三食堂二楼戴蓝色围巾的同学，你的伞在我这里。' } },
  ...[0, 10, 20, 30, 40, 60, 70].map((status): Seed => ({
    type: 12,
    uid: OWN,
    hoursAgo: 30 + status,
    status,
    fee: status ? 0 : 200,
    verify_remark: status === 30 ? '图片不清楚，请重新拍一张' : '',
    says: {
      title: `旧书架（${status}）`,
      contents: '自提，可以帮忙抬下楼。',
      connect_input: contact,
    },
  })),
]

function make(operator: Operator, seed: Seed, index: number): Post {
  const { type: id, says, hoursAgo, talk = [], ...rest } = seed
  const type = types.find(type => type.id === id)!
  const time = operator.now() - hoursAgo * 3600
  return {
    ...draft(type, neighbours[index % neighbours.length].uid, time),
    id: 610_001 + index,
    status: 20,
    approved_at: time + 600,
    visits: 40 + ((index * 37) % 260),
    contents: type.items.map(([, form_name], at) => ({
      form_id: type.id * 100 + at,
      form_name,
      value: says[form_name] ?? '',
    })),
    comments: talk.map(([author, content], at) => ({
      id: commentId(),
      uid: neighbours[(index + author) % neighbours.length].uid,
      content,
      time: time + (at + 1) * 900,
    })),
    ...rest,
  }
}

export const seed = (operator: Operator) => seeds.map((seed, index) => make(operator, seed, index))
