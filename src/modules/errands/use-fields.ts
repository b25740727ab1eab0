/*
 * Opens the right sheet for a field of the form and stores what comes back from it. Fields go
 * through `enter`, which picks between `change` and `set`; remarks and print settings write to the
 * errand's choices directly. A file to print arrives in one of two ways, from the store after its
 * own screen or straight from the phone, and both end in `chosen.printFile`.
 */
import { watch } from 'vue'
import { useAction } from '@/common/action'
import { uploadImgStart } from '@/common/pictures/upload'
import { useSheet } from '@/common/screen'
import { isOne } from '@/common/values'
import { chooseFile } from '@/platform/device/file'
import { useStore } from '@/store'
import type { Code } from '@/store/types'
import type { Context } from './context'
import { fieldWith, isPrint, valueOf, type Field } from './form'
import { fixedFee, roundedYuan } from './options'
import type { Addresses } from './use-addresses'
import { shownValue } from './values'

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

  /** What is entered under a name that nothing has is kept nowhere. */
  function enter(field: Field, value: unknown) {
    const { form_name, changesPrice, of = 'values' } = field
    // `change` has the errand priced again, `set` only stores. A field that moves the price must
    // carry `changesPrice`, or the old quote stays.
    const edit = changesPrice ? change : set
    if (valueOf(errand, field) === undefined) return
    return edit(({ chosen }) => Object.assign(chosen[of], { [form_name]: value }))
  }

  /** A tip is entered with what the parcels cost, but kept without. */
  const leastOf = ({ form_name }: Field) =>
    form_name === 'tips' ? fixedFee(errand.chosen.parcels) : 0

  /** A file that was uploaded on its own screen is for this errand, and not for the next one. */
  function takeFile() {
    const { printFileInfo: file, setPrintFileInfo } = useStore()
    if (!isPrint(errand.typeInfo) || !file.fileName) return
    // Emptying the store triggers the watcher below once more; that run ends at the missing
    // `fileName`.
    setPrintFileInfo({})
    return change(({ chosen }) => (chosen.printFile = file))
  }
  // Type and file may come in either order. Until the type is known to print, the file stays in
  // the store, and the type's arrival runs this again.
  watch([() => errand.typeInfo, () => useStore().printFileInfo], takeFile)

  return {
    amount,
    input,
    menu,
    enter,

    openCostPopup(item: Field) {
      const { form_name, label_name, value: preset } = item
      if (form_name === 'price' && fieldWith(errand, 'shop')) return
      // A preset of zero opens as an empty field, so '0' gives '' while '5' gives '5'.
      const value = shownValue(errand, item) || (Number(preset) === 0 ? '' : String(preset ?? ''))
      const title = amounts[form_name]
      if (!title) return input.open({ item, title: label_name, value })
      amount.open({ item, title, value, least: leastOf(item) })
    },
    // Takes off what `openCostPopup` offered as `least`: with parcels at 5, a confirmed tip of 8
    // is kept as 3. For other fields `leastOf` is 0.
    confirmFee: (item: Field, value: Code) =>
      enter(item, roundedYuan(Number(value) - leastOf(item))),

    async clickMenu(item: Field) {
      if (item.form_name === 'pick_dealer' && (await hasStations())) return openStations()
      const words = (item.field ?? '').split(/[\r\n]+/).filter(Boolean)
      // The empty first option clears the choice, so it is there only if something is chosen and
      // the field isn't required.
      const mayClear = shownValue(errand, item) && !isOne(item.is_required)
      menu.open({ item, options: mayClear ? ['', ...words] : words })
    },

    inputTextarea: (text: string) => set(({ chosen }) => (chosen.values.content = text)),
    clickRemark: (text: string) =>
      set(({ chosen, values: { content } }) => {
        chosen.values.content = content ? `${content}，${text}` : text
      }),

    getWxFile: useAction(async () => {
      const file = await chooseFile()
      if (!file) return
      // The choice changes only after the upload, so one that throws leaves the earlier file in
      // place.
      const serverPath = await uploadImgStart({ _name_: 'run.create', file })
      await change(({ chosen }) => (chosen.printFile = { fileName: file.name, serverPath }))
    }),
    changePageCounts: (copies: number) =>
      change(({ chosen }) => (chosen.print.page_counts = copies)),
  }
}

export type Fields = ReturnType<typeof useFields>
