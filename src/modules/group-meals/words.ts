import { code } from '@/common/values'
import { t } from '@/locales'
import { arrival } from '../deals'
import type { GrouponGoods, NearbyGroup } from './record'

export const groupSize = ({ group_mode, people_count }: GrouponGoods | NearbyGroup) =>
  code(group_mode) === 2 ? t('ziXuanTuan') : (people_count ?? '') + t('renTuan')

/** How many were sold in groups, how soon they come and how many are left. */
export const mealFacts = (
  { shop, stock_mode, stocks }: GrouponGoods | NearbyGroup,
  success_count: GrouponGoods['success_count'],
) =>
  [
    `已拼${success_count ?? 0}${t('fen')}`,
    arrival(shop),
    code(stock_mode) === 2 && Number(stocks) ? t('shengYu') + stocks + t('fen') : '',
  ].filter(Boolean)
