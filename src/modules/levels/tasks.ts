import { firstTab } from '@/common/fun'
import { mixinIsTrue } from '@/common/mixin'
import { outsideUrl, type Url } from '@/common/route'
import { t } from '@/locales'
import type { Code, ShareTexts, SpecialSetting } from '@/store/types'
import { levelPicture } from './ladder'

/** What a customer can do for growth value. A type that the app doesn't know comes with its words. */
export interface GrowthTask {
  type: string
  /** The growth value that it earns. */
  amount: Code
  done?: boolean | Code
  /** The money that earns it, for top-ups and orders. */
  order_money?: Code
  title?: string
  image?: string
  btnName?: string
  url?: string
}

interface LevelConfig extends ShareTexts {
  /** The customer's growth value. */
  current_amount?: Code
  /** The growth value still missing for the next level. */
  next_level_amount?: Code
  current_level?: Code
  rules?: string | null
  configs?: GrowthTask[] | null
}

declare module '@/api/replies' {
  interface Replies {
    '/vip/getConfig': LevelConfig | null
  }
}

interface Step {
  title: string
  picture: number
  button: string
  /** The screen where the task is done. */
  path?: Url
  /** The tab where it is done; opening it closes all screens. */
  tab?: Url
}

/** What each type of task says and where it leads. */
const stepsFor = (
  { order_money = '' }: GrowthTask,
  isDone: boolean,
  { custom_recharge_name: name = '储值', custom_recharge_unit: unit = '元' }: SpecialSetting,
): Partial<Record<string, Step>> => ({
  invite: {
    title: '邀请1位新用户',
    picture: 18,
    button: '去邀请',
    path: '/pagesPullNew/index/index',
  },
  sign_in: {
    title: '每日签到打卡',
    picture: 15,
    button: isDone ? '已签到' : '去签到',
    path: '/pagesSign/sign/sign',
  },
  first_login: { title: '用户首次登录', picture: 13, button: '已登录' },
  day_login: { title: '每日首次登录', picture: 14, button: '已登录' },
  recharge_member: {
    title: `每充值${name}${order_money}${unit}`,
    picture: 16,
    button: '去充值',
    path: '/pagesRecharge/recharge/recharge',
  },
  order_complete: {
    title: `每下单消费${order_money}元`,
    picture: 17,
    button: t('quGuangGuang'),
    tab: firstTab(),
  },
  publish_info: {
    title: '发布便民信息且通过',
    picture: 19,
    button: '去发布',
    tab: '/pages/tabbar/social-index',
  },
  publish_campus: {
    title: '发布校园信息且通过',
    picture: 20,
    button: '去发布',
    tab: '/pages/tabbar/campus-index',
  },
  month_card: {
    title: '开通省钱卡',
    picture: 21,
    button: isDone ? '已开通' : '去开通',
    path: '/pagesMember/open-member/open-member',
  },
})

/** A task as the customer sees it. One of an unknown type is shown in the operator's own words. */
export function growthTask(task: GrowthTask, special: SpecialSetting) {
  const { type, amount, title, image, btnName, url } = task
  const isDone = mixinIsTrue(task.done)
  const { picture, ...step }: Partial<Step> = stepsFor(task, isDone, special)[type] ?? {
    title,
    button: btnName,
    path: url ? outsideUrl(url) : undefined,
  }
  return { amount, isDone, image: picture ? levelPicture(picture) : image, ...step }
}
