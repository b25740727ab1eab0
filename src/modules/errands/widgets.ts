import type { Code } from '@/store/types'
import type { PresetType } from '../address'
import type { OrderCoupon } from '../coupons'
import type { DateInfo } from '../time-slots'
import type { RunOption, ToolOption } from './options'
import type { ExpressSite } from './records'

/** An amount that the customer changes: the tip or the budget. */
export interface Amount {
  title: string
  formName: string
  value: Code
}

export interface MenuOption {
  title: string
  value: string
  name: string
}

/** The sheets that the errand's form opens. */
export interface ErrandSheets {
  times: { show: (info: DateInfo) => void; initDate: (info: DateInfo, mode: 'auto') => void }
  windows: { show: (left?: number, right?: number) => void; initDate: (mode: 'auto') => void }
  rounds: { initDate: (labels: string[], index: number) => void; showModal: () => void }
  tools: { show: (tools: readonly ToolOption[]) => void }
  presets: { init: (type: PresetType, form?: string, label?: string) => void }
  amount: { init: (amount: Amount, fixedFee: number) => void }
  stations: { show: (list: readonly ExpressSite[], form: string) => void }
  skills: { show: () => void; clearIndex: () => void }
  coupons: { show: (list: readonly OrderCoupon[], id: Code) => void }
  weights: {
    init: (config: {
      name: string
      title: string
      list: readonly (RunOption & { title1: Code })[]
    }) => unknown
    resetIndex: (index: number) => void
  }
  input: {
    init: (
      config: { name: string; title: string; placeholder: string; value: string },
      form: string,
    ) => void
  }
  menu: { init: (name: string, list: readonly MenuOption[]) => void }
}

export interface ErrandWidgets extends ErrandSheets {
  focusContent: () => void
}
