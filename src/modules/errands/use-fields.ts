import { shallowRef, watch } from 'vue'
import { useAction } from '@/common/action'
import { uploadImgStart } from '@/common/pictures/upload'
import { useSheet } from '@/common/screen'
import { chooseFile } from '@/platform/device/file'
import { useStore } from '@/store'
import type { Code } from '@/store/types'
import type { Context } from './context'
import { fieldWith, isPrint, type Field } from './form'
import { roundedYuan } from './options'
import { fixedFee } from './state'
import { setValue, shownValue } from './submit-data'
import type { Addresses } from './use-addresses'

/** Asks for the value of a field. */
interface Question {
  item: Field
  title: string
  /** The value or, while there is none, the operator's preset. */
  value: string
}

const amounts: Partial<Record<string, string>> = { price: '预算价格', tips: '小费' }

/** The fields that hold one value each. */
export function useFields(
  { errand, change, set }: Context,
  { hasStations, openStations }: Addresses,
) {
  const amount = useSheet<Question & { least: number }>()
  const input = useSheet<Question>()
  const menu = useSheet<{ item: Field; options: string[] }>()

  function enter({ form_name, changesPrice }: Field, value: unknown) {
    const edit = changesPrice ? change : set
    return edit(({ submit_data }) => setValue(submit_data, form_name, value))
  }

  /** A file that was uploaded on its own screen is for this errand, and not for the next one. */
  function takeFile() {
    const { printFileInfo: file, setPrintFileInfo } = useStore()
    if (!isPrint(errand.typeInfo) || !file.fileName) return
    setPrintFileInfo({})
    return change(errand => (errand.printFile = file))
  }
  watch([() => errand.typeInfo, () => useStore().printFileInfo], takeFile)

  return {
    amount,
    input,
    menu,
    enter,

    openCostPopup(item: Field) {
      const { form_name, label_name, value: preset } = item
      if (form_name === 'price' && fieldWith(errand, 'shop')) return
      const value =
        shownValue(errand.submit_data, form_name) ||
        (Number(preset) === 0 ? '' : String(preset ?? ''))
      const title = amounts[form_name]
      if (!title) return input.open({ item, title: label_name, value })
      amount.open({ item, title, value, least: form_name === 'tips' ? fixedFee(errand) : 0 })
    },
    confirmFee: (item: Field, value: Code) => enter(item, roundedYuan(value)),

    async clickMenu(item: Field) {
      if (item.form_name === 'pick_dealer' && (await hasStations())) return openStations()
      menu.open({ item, options: (item.field ?? '').split(/[\r\n]+/).filter(Boolean) })
    },

    /** The description, which gets the keyboard if it is missing. */
    contentField: shallowRef<HTMLElement>(),
    inputTextarea: (text: string) => set(({ submit_data }) => (submit_data.content = text)),
    clickRemark: (text: string) =>
      set(({ submit_data }) => {
        submit_data.content = submit_data.content ? `${submit_data.content}，${text}` : text
      }),

    getWxFile: useAction(async () => {
      const file = await chooseFile()
      if (!file) return
      const serverPath = await uploadImgStart({ _name_: 'run.create', file })
      await change(errand => (errand.printFile = { fileName: file.name, serverPath }))
    }),
    changePageCounts: (copies: number) =>
      change(({ submit_data: { print } }) => (print.page_counts = copies)),
  }
}

export type Fields = ReturnType<typeof useFields>
