/*
 * Checks which tasks `taskGroups` lists for a configuration, and in what order. `shown` flattens
 * each group into one line of text, with "-" for a missing button or path and brackets around the
 * button of a finished task, so that a row of the table can state its whole result as strings.
 */
import { expect, it } from 'vitest'
import { taskGroups, type MarketConfig } from './tasks'

/**
 * A string here, while other rows use the number 1: the status may come as either.
 */
const on = { status: '1' }

/** Each group as "title: task +reward [button] path, …". */
const shown = (config: MarketConfig, signedToday?: boolean) =>
  taskGroups(config, '云豆', signedToday).map(
    ({ title, tasks }) =>
      `${title}: ` +
      tasks
        .map(({ title, reward = '', button = '-', isDone, path = '-' }) =>
          [title, reward, isDone ? `(${button})` : button, path].filter(String).join(' '),
        )
        .join(', '),
  )

/**
 * Shared by a row where the exchange is off and one where it is on, so only the module's status
 * decides whether it shows.
 */
const once = { register: { status: 1, text: '注册', reward_money: 8000 } }
const lucky = '转盘抽奖 去抽奖 /pagesLuckyWheel/lucky-wheel/lucky-wheel'
const invite = '邀请新用户注册 去邀请 /pagesPullNew/index/index'

// Each row gives a name, the configuration, whether the customer signed in today, and the expected
// lines. A reward of 0 still appears, as only empty strings are filtered out. "birthday" has no
// entry in `steps`, so it keeps its text and reward but gets "-" twice.
it.each<[string, MarketConfig, boolean | undefined, string[]]>([
  ['nothing is on', {}, true, []],
  [
    'tasks are off or unknown',
    {
      exchange: {
        ...on,
        once_task_config: {
          order: { status: 1, text: '首单', reward_money: 0 },
          login: { status: 0, text: '登录' },
          birthday: { status: 1, text: '生日', reward_money: 5000 },
        },
        day_task_config: [
          { name: 'ORDER_EVAL', status: '1', text: '评价', reward_money: '200' },
          { name: 'COLLECT_SHOP', status: '0', text: '收藏' },
        ],
      },
    },
    undefined,
    [
      '直接发放: 首单 0 去逛逛 /pages/index/index, 生日 5000 - -',
      '任务发放: 评价 200 去评价 /pages/orders/orders',
    ],
  ],
  [
    'the tasks of a module that is off, beside an empty list in place of a record',
    { exchange: { status: 0, once_task_config: once }, turntable: on, invite: on },
    undefined,
    [`活动发放: ${lucky}, ${invite}`],
  ],
  [
    'signing in comes last, and leads there although it is done',
    { signIn: on, exchange: { ...on, once_task_config: once, day_task_config: null }, invite: on },
    true,
    [
      '直接发放: 注册 8000 (已注册) -',
      `活动发放: ${invite}, 签到活动 (已签到) /pagesSign/sign/sign`,
    ],
  ],
  [
    'signing in waits until its state is known',
    { signIn: on, turntable: { status: 2 } },
    undefined,
    [],
  ],
  ['not yet signed in', { signIn: on }, false, ['活动发放: 签到活动 去签到 /pagesSign/sign/sign']],
])('lists the ways to earn points: %s', (_, config, signedToday, groups) => {
  expect(shown(config, signedToday)).toEqual(groups)
})
