/*
 * Maps each kind of form item to the component that edits it, or to the divider that it draws
 * instead.
 */
import type { Component } from 'vue'
import type { FormKind } from '@/modules/posts'
import ChoiceItem from './choice-item.vue'
import ChoicesItem from './choices-item.vue'
import ContactItem from './contact-item.vue'
import DatesItem from './dates-item.vue'
import FeeItem from './fee-item.vue'
import LongTextItem from './long-text-item.vue'
import PicturesItem from './pictures-item.vue'
import TextItem from './text-item.vue'

/**
 * An entry has either a component or `divides`, so whoever renders one must allow for a missing
 * component.
 */
interface Widget {
  component?: Component
  /** Stands behind the caption. */
  note?: string
  /** Only divides the form. */
  divides?: 'line' | 'gap'
}

/**
 * The `Record` type demands an entry for every `FormKind`: a kind added there fails the type check
 * until it is given one here.
 */
export const widgets: Record<FormKind, Widget> = {
  input: { component: TextItem },
  textarea: { component: LongTextItem },
  connect_input: { component: ContactItem },
  checkbox: { component: ChoicesItem },
  radio: { component: ChoiceItem },
  image: { component: PicturesItem, note: '(最多18张)' },
  date_range: { component: DatesItem },
  fee_input: { component: FeeItem },
  separate: { divides: 'line' },
  bgSeparate: { divides: 'gap' },
}
