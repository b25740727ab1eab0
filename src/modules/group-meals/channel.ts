import type { Code } from '@/store/types'

export const tabs = [{ title: '拼好饭列表' }, { title: '附近正在拼' }]

export const sorts = [
  { title: '默认排序', value: '' },
  { title: '已拼数量', value: 'success_count' },
  { title: '拼团价格', value: 'price' },
  { title: '成团人数', value: 'people_count' },
]

export const freshWish = {
  /** The index of the tab. */
  current: 0,
  /** 0 for all goods. */
  cateId: 0 as Code,
  /** What was typed since the last change of tab, category or sort. The field may show more. */
  keyword: '',
  sortIndex: 0,
}

/** What a customer looks for in the channel. */
export type Wish = typeof freshWish

/** What each control changes. It keeps all that it doesn't name. */
export const changes = {
  tab: (current: number) => ({ current, keyword: '' }),
  category: (cateId: Code) => ({ cateId, keyword: '' }),
  sort: (sortIndex: number) => ({ sortIndex, keyword: '' }),
  type: (keyword: string) => ({ keyword }),
  refresh: () => ({ cateId: 0 }),
} satisfies Record<string, (value: never) => Partial<Wish>>

export const goodsQuery = ({ cateId, keyword, sortIndex }: Wish, page: number) => ({
  cate_id: cateId,
  shop_id: '',
  keyword,
  limit: 10,
  page,
  sort: sorts[sortIndex].value,
})
