import { handleOssImage, picturePath } from '@/common/fun'
import { mixinTextFilter } from '@/common/mixin'
import { storePictures, type Picture } from '@/common/pictures'
import type { Code } from '@/store/types'
import type { Contact, Post, PostContent, PostFormItem } from './records'

export interface DateRange {
  start: string
  end: string
}

export interface Amount {
  typed: string
  /** What the post itself says, which is the earlier post's amount until another is typed. */
  sum: Code
}

interface Start {
  item: PostFormItem
  /** The earlier post's entry for this item. */
  entry?: PostContent
  earlier?: Post
}

/** What one kind of form item makes of its answer, which has a type of its own. */
interface Kind<Answer = unknown> {
  start: (from: Start) => Answer
  isFilled(answer: Answer): unknown
  /** What the server gets. */
  sent(answer: Answer, purpose: string): unknown
  /** What the post repeats beside its entries. */
  beside?(answer: Answer, item: PostFormItem): object
}

const text: Kind<string> = {
  start: ({ entry }) => entry?.text ?? '',
  isFilled: Boolean,
  sent: mixinTextFilter,
}

export const optionsOf = ({ field }: PostFormItem) => String(field ?? '').split(/[\r\n]+/)

/** An option that the type no longer has can't be seen, so it isn't taken over. */
const chosen = ({ item, entry }: Start) => {
  const names = entry?.text.split(',') ?? []
  return optionsOf(item).filter(name => name && names.includes(name))
}

const checkbox: Kind<string[]> = {
  start: chosen,
  isFilled: names => names.join(),
  sent: names => mixinTextFilter(names.join()),
}

const radio: Kind<string> = { ...text, start: from => chosen(from)[0] ?? '' }

const contact: Kind<Contact> = {
  start: ({ entry }) => ({ value: '', phone_is_wx_num: false, ...entry?.contact }),
  isFilled: ({ value }) => value,
  sent: ({ value, phone_is_wx_num }) => ({ value, phone_is_wx_num }),
}

/** The server knows an earlier picture by its path with the style in which the form has shown it. */
const earlierPicture = (path: string): Picture => ({
  shown: path,
  stored: picturePath(handleOssImage(path, 'large')),
})

const image: Kind<Picture[]> = {
  start: ({ entry }) => [...new Set(entry?.pictures)].map(earlierPicture),
  isFilled: pictures => pictures.length,
  sent: async (pictures, purpose) =>
    pictures.length ? await storePictures(pictures, purpose) : '',
}

/** An earlier range is over by now. */
const dateRange: Kind<DateRange> = {
  start: () => ({ start: '', end: '' }),
  isFilled: ({ start, end }) => start || end,
  sent: ({ start, end }) => (start || end ? `${start} - ${end}` : ''),
  beside: ({ start, end }) => ({ start_time: start, end_time: end }),
}

const fee: Kind<Amount> = {
  start: ({ entry, earlier }) => ({
    typed: entry?.text ?? '',
    sum: earlier ? earlier.reward_money || 0 : '',
  }),
  isFilled: ({ typed }) => typed,
  sent: ({ typed }) => mixinTextFilter(typed),
  beside: ({ sum }, { assembly }) =>
    assembly.form_name === 'reward_money' ? { reward_money: sum } : {},
}

/** Takes no answer. So does a kind that only a later version of the app knows. */
const nothing: Kind<string> = { start: () => '', isFilled: () => true, sent: () => '' }

const kinds = {
  input: text,
  textarea: text,
  connect_input: contact,
  checkbox,
  radio,
  image,
  date_range: dateRange,
  fee_input: fee,
  separate: nothing,
  bgSeparate: nothing,
}

export type FormKind = keyof typeof kinds

export const kindOf = ({ assembly: { type } }: PostFormItem): Kind =>
  Object.hasOwn(kinds, type) ? kinds[type as FormKind] : nothing
