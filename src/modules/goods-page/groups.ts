import { isOne } from '@/common/values'
import type { OpenGroup } from './record'

export const leaderOf = ({ members }: OpenGroup) => members?.find(({ is_head }) => isOne(is_head))

export const placesLeft = ({
  people_count,
  good_quantity,
}: Pick<OpenGroup, 'people_count'> & Partial<Pick<OpenGroup, 'good_quantity'>>) =>
  Math.max(0, Number(people_count) - Number(good_quantity))
