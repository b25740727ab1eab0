import type { Code } from '@/store/types'

export interface DineWay {
  /** 1 take away, 0 dine in. */
  fetch_type: Code
}

export interface ShopTable {
  id: Code
  name: string
}
