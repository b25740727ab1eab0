/*
 * Finds the leader among a group's members and counts the places still open.
 */
import { isOne } from '@/common/values'
import type { Code } from '@/store/types'
import type { OpenGroup } from './record'

export const leaderOf = ({ members }: OpenGroup) => members?.find(({ is_head }) => isOne(is_head))

/**
 * Size 4 with 1 taken leaves 3; an overfull group gives 0, not a negative number.
 */
export const placesLeft = ({
  people_count,
  good_quantity = 0,
}: Pick<OpenGroup, 'people_count'> & { good_quantity?: Code }) =>
  Math.max(0, Number(people_count) - Number(good_quantity))
