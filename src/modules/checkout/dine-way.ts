import type { Code } from '@/store/types'

export interface DineWay {
  /** 1 take away, 0 dine in. */
  fetch_type: Code
  title?: string
}

export interface ShopTable {
  id: Code
  name: string
}

/** The table is empty where none was chosen. */
export interface DineChoice {
  dineInfo: DineWay
  tableInfo: Partial<ShopTable>
}
