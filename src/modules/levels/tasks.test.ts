/*
 * Checks the words and the destination that `growthTask` gives a task. Each result is flattened
 * into one line, so a row shows title, button and target together.
 */
import { expect, it } from 'vitest'
import { saveData } from '@/platform/storage'
import { growthTask, type GrowthTask } from './tasks'

const special = { custom_recharge_name: '储值卡', custom_recharge_unit: '元' }

// `'0'` has to count as not done. The last two rows have a type without a step of its own, so
// their words come from the task itself.
it.each([
  [{ type: 'sign_in', done: false }, '每日签到打卡 去签到 /pagesSign/sign/sign'],
  [{ type: 'sign_in', done: true }, '每日签到打卡 已签到 /pagesSign/sign/sign'],
  [{ type: 'sign_in', done: '0' }, '每日签到打卡 去签到 /pagesSign/sign/sign'],
  [{ type: 'day_login', done: true }, '每日首次登录 已登录'],
  [
    { type: 'recharge_member', order_money: '100' },
    '每充值储值卡100元 去充值 /pagesRecharge/recharge/recharge',
  ],
  [{ type: 'order_complete', order_money: 10 }, '每下单消费10元 去逛逛 tab /pages/rider/index'],
  [{ type: 'publish_info' }, '发布便民信息且通过 去发布 tab /pages/tabbar/social-index'],
  [{ type: 'month_card', done: true }, '开通省钱卡 已开通 /pagesMember/open-member/open-member'],
  [
    { type: 'survey', title: '填问卷', btnName: '去填写', url: '/pages/x' },
    '填问卷 去填写 /pages/x',
  ],
  [{ type: 'survey', title: '填问卷' }, '填问卷'],
])('a task such as %o reads and leads "%s"', (task: Omit<GrowthTask, 'amount'>, expected) => {
  // The order task leads to the first tab, which is looked up in this saved list.
  saveData('tabbarList', [
    { router: '/pages/rider/index', field_name: 'run', name: '', active: true },
  ])
  const { title, button, path, tab } = growthTask({ amount: 5, ...task }, special)
  // Missing parts drop out, and `tab` marks a target that is a tab.
  expect([title, button, path, tab && `tab ${tab}`].filter(Boolean).join(' ')).toBe(expected)
})
