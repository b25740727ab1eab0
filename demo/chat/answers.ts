/*
 * Picks a scripted reply to a customer's message in a chat. answerTo looks for the first pattern
 * that fits the text, trying an errand's own answers before the general ones, then chooses the
 * speaker and the wording by the group's stage. What no pattern fits gets a stock line, with
 * speakers taking turns.
 */
import type { Group, Message, Person, Stage } from './records'

type Role = Person['role']

interface Answer {
  asked: RegExp
  /** Who answers, if not the one who has the order at the moment. */
  by?: Role
  /**
   * One text for all stages, or one for each.
   */
  says: string | Record<Stage, string>
}

/**
 * Order matters, as the first match wins: a message with both 多久 and 香菜 gets the answer about
 * time, from whoever has the order.
 */
const answers: Answer[] = [
  {
    asked: /多久|几点|时候|快点|催|还要/,
    says: {
      waiting: '正在做，出锅就交给骑手，别着急～',
      coming: '在路上了，大概五分钟到。',
      brought: '已经送到啦，您看看门口。',
      over: '这一单已经取消了，不会再送。',
    },
  },
  {
    asked: /哪|位置|到了/,
    says: {
      waiting: '还在店里，打包好就出发。',
      coming: '刚过槐荫街，再拐两个弯就到。',
      brought: '放在门口了，您看一下。',
      over: '这一单已经取消了，餐没有送出。',
    },
  },
  {
    asked: /辣|咸|淡|甜|香菜|葱|蒜|忌口|过敏/,
    by: 'shop',
    says: {
      waiting: '好的，这就跟后厨说，按您的口味做。',
      coming: '这一单已经做好出门了，下次下单时备注一下，我们一定照做。',
      brought: '记下了，下次下单时备注一下，我们一定照做。',
      over: '好的，下次下单时备注一下就行。',
    },
  },
  {
    asked: /地址|门牌|楼|门禁|门口|前台|电话/,
    by: 'rider',
    says: '记下了，到了按您说的放，再发消息给您。',
  },
  {
    asked: /退|取消|少了|漏|洒|凉/,
    by: 'shop',
    says: '实在抱歉！您在订单里点「申请退款」，我们马上处理。',
  },
  { asked: /发票/, by: 'shop', says: '可以开，把抬头和税号发在这里就行。' },
  { asked: /谢|辛苦/, says: '不客气，祝您用餐愉快！' },
  { asked: /在吗|你好|您好/, says: '在的，您说。' },
]

/** What only an errand's runner answers otherwise. */
const onErrands: Answer[] = [
  {
    asked: /多久|几点|时候|快点|催|还要|哪|位置|到了/,
    says: {
      waiting: '正在办，办好马上过来。',
      coming: '在路上了，刚过槐荫街，几分钟就到。',
      brought: '已经办好了，您看一下。',
      over: '这一单已经取消了。',
    },
  },
  { asked: /退|取消/, says: '您在订单里点「申请退款」，写明原因，我看到就处理。' },
  { asked: /钱|贵|预算|小票|发票/, says: '小票放在袋子里一起给您，预算多退少补。' },
  { asked: /谢|辛苦/, says: '不客气，有事再叫我！' },
]

const toMedia: Partial<Record<string, string>> = {
  voice: '语音听到了，这就去办。',
  img: '照片看到了，这下清楚了，谢谢！',
}

const toAnythingElse = ['收到，我看一下。', '好的，明白了。', '好嘞，有事随时在这里说。']

/**
 * Used when an answer names no speaker of its own.
 */
const inCharge: Record<Stage, Role> = {
  waiting: 'shop',
  coming: 'rider',
  brought: 'rider',
  over: 'shop',
}

/** What a group's staff answer to a customer's message, and which of them does. */
export function answerTo(
  { staff, stage, messages, content: topic }: Group,
  { messageType, content }: Message,
) {
  const people = staff()
  const isErrand = topic.current_type === 'run'
  // Pictures and voices never match a pattern, so they fall through to toMedia.
  const known = [...(isErrand ? onErrands : []), ...answers].find(
    ({ asked }) => messageType === 'text' && asked.test(String(content)),
  )
  // Counts the messages that didn't come from staff. At turn 4 with two people, 4 % 3 = 1 picks
  // the second stock line and 4 % 2 = 0 the first person.
  const turn = messages.filter(({ uid }) => !people.some(person => person.uid === uid)).length
  if (!known) {
    const text = toMedia[messageType] ?? toAnythingElse[turn % toAnythingElse.length]
    return { by: people[turn % people.length], content: text }
  }
  const { by = inCharge[stage()], says } = known
  // The role may have nobody yet: before an order has a rider, a question about the address goes
  // to the first of the staff, the shop. An errand has no shop, so its runner answers while it is
  // waiting.
  return {
    by: people.find(({ role }) => role === by) ?? people[0],
    content: typeof says === 'string' ? says : says[stage()],
  }
}
