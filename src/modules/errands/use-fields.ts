import { isOne } from '@/common/values'
import type { Code } from '@/store/types'
import type { Context } from './context'
import type { Look } from './form'
import { roundedYuan } from './options'
import type { RunFormItem } from './records'
import type { Errand } from './state'
import { setValue, shownValue, valueOf } from './submit-data'
import type { Addresses } from './use-addresses'
import type { MenuOption } from './widgets'

const printOption = (name: string) => (name === 'color' ? 'color' : 'page')

/** Whether the option of a switch is on. */
export const isOn = ({ submit_data: data }: Errand, { form_name }: RunFormItem, look: Look) =>
  isOne(look === 'print-switch' ? data.print[printOption(form_name)] : valueOf(data, form_name))

const amounts: Partial<Record<string, string>> = { price: '预算价格', tips: '小费' }

/** The fields that hold one value each. */
export function useFields(
  { errand, change, set, widgets }: Context,
  { hasStations, openStations }: Addresses,
  fixedFee: () => number,
) {
  /** The value of a field or, while it has none, the operator's preset. */
  const valueFor = ({ form_name, value }: RunFormItem) =>
    shownValue(errand.submit_data, form_name) || (Number(value) === 0 ? '' : String(value ?? ''))

  function openInput(item: RunFormItem) {
    const { form_name, label_name } = item
    widgets().input.init(
      { name: form_name, title: label_name, placeholder: label_name, value: valueFor(item) },
      form_name,
    )
  }

  return {
    openCostPopup(item: RunFormItem) {
      const { form_name: formName } = item
      const title = amounts[formName]
      if (!title) return openInput(item)
      if (formName === 'price' && errand.form.shop) return
      widgets().amount.init({ title, formName, value: valueFor(item) || 0 }, fixedFee())
    },
    confirmFee: ({ formName, value }: { formName: string; value: Code }) =>
      change(({ submit_data }) => setValue(submit_data, formName, roundedYuan(value))),
    modalInputConfirm: (name: string, value: string) =>
      set(({ submit_data }) => setValue(submit_data, name, value)),

    async clickMenu({ form_name: name, field }: RunFormItem) {
      if (name === 'pick_dealer' && (await hasStations())) return openStations()
      const lines = (field ?? '').split(/[\r\n]+/).filter(Boolean)
      widgets().menu.init(
        name,
        lines.map(line => ({ title: line, value: line, name })),
      )
    },
    menuClick: (_: string, { name, value }: MenuOption) =>
      set(({ submit_data }) => setValue(submit_data, name, value)),

    inputTextarea: (text: string) => set(({ submit_data }) => (submit_data.content = text)),
    clickRemark: (text: string) =>
      set(({ submit_data }) => {
        submit_data.content = submit_data.content ? `${submit_data.content}，${text}` : text
      }),

    checkboxChange({ form_name }: RunFormItem, isOn: boolean) {
      // Only an exclusive runner costs extra.
      const edit = form_name === 'service_exclusive' ? change : set
      return edit(({ submit_data }) => setValue(submit_data, form_name, isOn ? 1 : 0))
    },
    printSwitch: ({ form_name }: RunFormItem, isOn: boolean) =>
      change(({ submit_data: { print } }) => (print[printOption(form_name)] = isOn ? 1 : 0)),
    changePageCounts: (copies: number) =>
      change(({ submit_data: { print } }) => (print.page_counts = copies)),
  }
}
