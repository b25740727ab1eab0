/*
 * Turns the operator's marketing configuration into the groups of tasks that a screen can list.
 * The server's own tasks bring their text and reward and are joined by name with a local step,
 * which adds picture, button and path; invitations, the lucky wheel and signing in are described
 * here entirely. `taskGroups` leaves out whatever is switched off, and then any group left empty.
 */
import { isOne } from '@/common/values'
import type { Url } from '@/common/route'
import { t } from '@/locales'
import type { Code } from '@/store/types'

interface ServerTask {
  status?: Code
  text?: string
  /** In thousandths of a point. */
  reward_money?: Code
}

/** The marketing modules of the operator, with the tasks that earn points. */
export interface MarketConfig {
  exchange?: {
    status?: Code
    once_task_config?: Record<string, ServerTask> | null
    day_task_config?: (ServerTask & { name: string })[] | null
  } | null
  invite?: { status?: Code } | null
  signIn?: { status?: Code } | null
  turntable?: { status?: Code } | null
}

declare module '@/api/replies' {
  interface Replies {
    '/home/getMarketConfig': MarketConfig | null
  }
}

/**
 * `isDone` is either true or absent: registering and logging in count as done wherever they are
 * listed, and so have no path.
 */
interface Step {
  picture: number
  button: string
  isDone?: true
  path?: Url
}

/** What each of the server's tasks leads to. */
const steps = (): Partial<Record<string, Step>> => ({
  register: { picture: 1, button: '已注册', isDone: true },
  login: { picture: 2, button: '已登录', isDone: true },
  order: { picture: 3, button: t('quGuangGuang'), path: '/pages/index/index' },
  COLLECT_SHOP: { picture: 4, button: '去收藏', path: '/pages/index/index' },
  ORDER_EVAL: { picture: 5, button: t('quPingJia'), path: '/pages/orders/orders' },
})

/**
 * The parts of a step are optional, because the server may name a task that has none.
 */
interface Task extends Partial<Omit<Step, 'isDone'>> {
  title?: string
  award: string
  reward?: Code
  isDone?: boolean
}

/**
 * Keyed by the module names of `MarketConfig`. A module without an entry, such as `exchange`, adds
 * nothing to the activities.
 */
const activities: Partial<Record<string, Task>> = {
  invite: {
    picture: 6,
    title: '邀请新用户注册',
    award: '成功邀请新用户注册获得奖励',
    button: '去邀请',
    path: '/pagesPullNew/index/index',
  },
  turntable: {
    picture: 8,
    title: '转盘抽奖',
    award: '参与转盘抽奖获得奖励',
    button: '去抽奖',
    path: '/pagesLuckyWheel/lucky-wheel/lucky-wheel',
  },
}

/**
 * The path stays when signing in is done, so the entry still leads to its screen.
 */
const signIn = (isDone: boolean): Task => ({
  picture: 7,
  title: '签到活动',
  award: '每天签到获得奖励',
  button: isDone ? '已签到' : '去签到',
  isDone,
  path: '/pagesSign/sign/sign',
})

/**
 * The tasks that the operator has switched on. Signing in comes last, once it is known whether the
 * customer has done so today.
 */
export function taskGroups(config: MarketConfig, pointsName: string, signedToday?: boolean) {
  // With the exchange off, both lists are undefined and count as empty below, even if the server
  // sent tasks.
  const { once_task_config, day_task_config } = isOne(config.exchange?.status)
    ? config.exchange!
    : {}
  // Returns a list of one or none, for `flatMap`. The status is converted first, because the
  // string "0" would otherwise pass as true. Spreading a missing step adds nothing.
  const onOffer = ([name, { status, text, reward_money }]: [string, ServerTask]): Task[] =>
    Number(status)
      ? [{ ...steps()[name], title: text, award: `${pointsName}奖励`, reward: reward_money }]
      : []
  const isOn = (name: keyof MarketConfig) => isOne(config[name]?.status)

  // Activities follow the key order of `config`: with `turntable` before `invite`, the wheel comes
  // first. An undefined `signedToday` leaves signing in out, while false lists it as still to do.
  return [
    { title: '直接发放', tasks: Object.entries(once_task_config ?? {}).flatMap(onOffer) },
    {
      title: '任务发放',
      tasks: (day_task_config ?? []).flatMap(task => onOffer([task.name, task])),
    },
    {
      title: '活动发放',
      tasks: [
        ...(Object.keys(config) as (keyof MarketConfig)[]).flatMap(
          name => (isOn(name) && activities[name]) || [],
        ),
        ...(isOn('signIn') && signedToday !== undefined ? [signIn(signedToday)] : []),
      ],
    },
  ].filter(({ tasks }) => tasks.length)
}
