import type { DiyBlock } from '@/store/types'

/** Whether the operator shows a block of a layout. */
export const isShownBlock = ({ value }: DiyBlock) => String(value.show) !== '0'
