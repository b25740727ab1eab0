/*
 * Joins new choices and new offers into one errand draft.
 */
import { newChoices, newOffers, type ErrandDraft } from './state'

export const newErrand = (): ErrandDraft => ({ ...newChoices(), ...newOffers() })
