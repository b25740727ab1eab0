import { t } from '@/locales'
import type { Code } from '@/store/types'
import type { Board } from './boards'
import { statusObj, taskStatusObj } from './status'

interface Tab {
  title: string
  /** A code, or several joined by commas. The empty one stands for all. */
  status: Code
}

/** The tabs above the customer's own posts. */
export function ownTabs(board: Board): { posts: Tab[]; tasks: Tab[] } {
  const all = { title: t('quanBu'), status: '' }
  const named = (words: typeof taskStatusObj, codes: number[]) =>
    codes.map(status => ({ title: words[status]![0], status }))

  if (board.name === 'campus')
    return {
      posts: [all, ...named(statusObj.campus, [20, 0, 10])],
      tasks: [all, ...named(taskStatusObj, [10, 20, 25, 30, 100, 101, 102])],
    }
  return {
    posts: [
      all,
      { title: '展示中', status: 20 },
      ...named(statusObj.convenience, [0, 10]),
      { title: '其他', status: '30,40,50,60,70' },
    ],
    tasks: [],
  }
}
