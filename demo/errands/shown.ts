/*
 * Turns the types of errand into what the app reads: forms, price rules, cost tables and flags as
 * 0 or 1. The kinds then collect their types from the same result.
 */
import type { Operator } from '../protocol/operator'
import { kinds, types, type ErrandType } from './catalogue'
import { feeRules, weightsAt } from './tariffs'

/**
 * Without a position, weightsAt falls back to the usual rates, so a district's own rates need one.
 */
export const weightsOf = ({ isWeighed }: ErrandType, position?: string) =>
  isWeighed ? weightsAt(position) : []

export const rulesOf = (type: ErrandType, position?: string) =>
  type.hasOnlyTables ? [] : feeRules(type.tariff, weightsOf(type, position))

/** A type of errand as the app gets it. */
export function shownType(type: ErrandType) {
  // Ids are derived: type 42 gives type_id 4 and field ids 4200, 4201 and so on, which stay unique
  // up to 100 fields.
  const { id, kind, name, picture, en_name = '', forms, tariff } = type
  const weights = weightsOf(type)
  return {
    id,
    type_id: Math.floor(id / 10),
    kind,
    name,
    en_name,
    image: `/icons/${picture}.png`,
    forms: forms.map((field, index) => ({ id: id * 100 + index, ...field })),
    fields_parsed: Object.entries(type.fixed ?? {}).map(([key, value]) => ({ key, value })),
    fee_rules: { rules: rulesOf(type) },
    costs: {
      delive_ranges: [
        { m: tariff.covers * 1000, p: tariff.start },
        { m: 1000, p: tariff.further },
      ],
      delive_weights: weights,
      ...(type.tools && { tool_cars: type.tools }),
      ...(type.charges && { customize_fee: type.charges }),
    },
    quick_remarks: type.remarks ?? [],
    goodcode: type.hasCode ? 1 : 0,
    service_exclusive: type.alone ? 1 : 0,
  }
}

export function shownKinds(operator: Operator) {
  const all = types(operator).map(shownType)
  return kinds(operator).map(({ kind, name, tips }) => ({
    kind,
    name,
    tips,
    list: all.filter(type => type.kind === kind),
  }))
}
