/*
 * Checks the first refusal that `refusalOf` gives for an errand built from a few form items. The
 * table covers one missing thing at a time, and the two tests after it change a single errand step
 * by step to show which check comes first and when one no longer applies.
 */
import { expect, it } from 'vitest'
import { useStore } from '@/store'
import { refusalOf } from './checks'
import { cardsOf } from './form'
import type { RunFormItem, RunType } from './records'
import { newErrand, type ErrandDraft } from './state'

/**
 * The label and the tip differ on purpose, so the expected text reveals its source: "no rider" is
 * the tip, while "请填写content" is built from the label.
 */
const item = (type: string, form_name: string, is_required = 0): RunFormItem => ({
  id: form_name,
  type,
  form_name,
  label_name: form_name,
  tips_text: `no ${form_name}`,
  is_required,
})

/**
 * `change` runs after the cards are made, so it can alter choices and the operator's values but
 * not which fields the form has.
 */
function errandOf(forms: RunFormItem[], change: (errand: ErrandDraft) => void = () => {}) {
  const typeInfo: RunType = { id: 1, type_id: 1, name: '', kind: 'send', forms }
  const errand = Object.assign(newErrand(), { typeInfo, cards: cardsOf(typeInfo) })
  change(errand)
  return errand
}

const required = 1

// A row holds the name, the expected text or undefined if nothing is missing, the form items and
// an optional change to the errand.
it.each<[string, string | undefined, RunFormItem[], ((errand: ErrandDraft) => void)?]>([
  ['a description', '请填写content', [item('textarea', 'content', required)]],
  ['an optional description', undefined, [item('textarea', 'content')]],
  ['where to deliver, though optional', 'no receive', [item('address', 'receive')]],
  ['where to start, though optional', 'no rider', [item('address', 'rider')]],
  ['where to buy nearby', undefined, [item('address_kit', 'rider', required)]],
  [
    'where to buy at an address',
    'no rider',
    [item('address_kit', 'rider')],
    ({ chosen }) => (chosen.values.ride_type = 1),
  ],
  [
    'where to buy, if the operator fixes it to be nearby',
    undefined,
    [item('address_kit', 'rider')],
    errand => {
      errand.chosen.values.ride_type = 1
      // The operator's "0" has to win over the customer's 1 set just before. Otherwise the kit
      // would ask for an address, as in the previous row.
      errand.typeInfo!.fields_parsed = [{ key: 'ride_type', value: '0' }]
    },
  ],
  [
    'whom to call, if the operator fixes the address',
    undefined,
    [item('address', 'rider')],
    errand => {
      // A phone without a name is enough here, because a contact's name is required only at the
      // receiving end.
      const fixed = { ride_position: '118.63,29.05', ride_phone: '0571888' }
      const values = Object.entries(fixed).map(([key, value]) => ({ key, value }))
      errand.typeInfo!.fields_parsed = values
    },
  ],
  ['a simple address', undefined, [item('address', 'rider_simple', required)]],
  ['a picture', 'no image', [item('image', 'image', required)]],
  ['a tip', 'no tips', [item('input', 'tips', required)]],
  [
    'half a yuan as a tip',
    undefined,
    [item('input', 'tips', required)],
    ({ chosen }) => (chosen.values.tips = 0.5),
  ],
  ['a time', 'no delivery_time', [item('date', 'delivery_time', required)]],
  ['a name', 'no pick_name', [item('input', 'pick_name', required)]],
  ['a switch that is off', undefined, [item('checkbox', 'goodcode', required)]],
  ['parcels', 'no express_info', [item('express_info', 'express_info', required)]],
  ['a value that the order does not know', undefined, [item('input', 'colour', required)]],
  ['the shop to buy in', '请先添加代购店铺', [item('proxyShopping', 'proxyShopping')]],
])('checks for %s', (_, text, forms, change) =>
  expect(refusalOf(errandOf(forms, change))?.text).toBe(text),
)

it('checks for the file to print before any address', () => {
  const errand = errandOf([item('address', 'receive')])
  errand.typeInfo!.en_name = 'send_print'
  expect(refusalOf(errand)?.text).toBe('请先上传文件')
  // With the file in place, the same errand falls through to the address check.
  errand.chosen.printFile = { serverPath: 'a.pdf' }
  expect(refusalOf(errand)?.text).toBe('no receive')
})

it('checks for the operator’s own field at their fixed addresses, also where an errand is repeated', () => {
  useStore().setAddressCustomizeAddition({
    address_customize_addition: 1,
    address_customize_addition_must: '1',
    address_customize_addition_label: '工号',
  })
  const position = '118.63,29.05'
  const errand = errandOf([item('address', 'rider')], ({ chosen }) => {
    const fields = { ride_type: 1, ride_address: '桂子街', ride_position: position }
    // The repeated errand has no phone at its start. `again` is what lets that pass, so the checks
    // below reach the operator's own field.
    chosen.again = { id: 7, fields }
  })
  expect(refusalOf(errand)).toBeUndefined()
  // Until now the address did not count as one from the operator's list, so the missing field was
  // ignored. These three settings together make `tapOn` choose "fetch-presets" for "rider".
  errand.settingsInfo = {
    valide_cate: { send: 1 },
    open_run_default_fetch_address: 1,
    run_default_fetch_address_pos: [position],
  }
  expect(refusalOf(errand)?.text).toBe('地址缺少工号，请前往补全地址')
  // An errand from a merchant's code is not treated as listed, even though the settings still
  // match.
  errand.fromMerchantCode = true
  expect(refusalOf(errand)).toBeUndefined()
})
