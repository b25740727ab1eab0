/** A field of an errand's form: its kind, and the value of the order that it edits. */
export interface Field {
  type: string
  form_name: string
  label_name: string
  /** The hint, which is also the message if the field is required and empty. */
  tips_text: string
  is_required: 0 | 1
  value: string
  /** What a time reads while none is chosen. */
  first_text: string
  /** The options of a menu, one a line. */
  field: string
}

export const field = (
  type: string,
  form_name: string,
  label_name = '',
  tips_text = '',
  more: Partial<Field> = {},
): Field => ({
  type,
  form_name,
  label_name,
  tips_text,
  is_required: 0,
  value: '',
  first_text: '',
  field: '',
  ...more,
})

export const required = (field: Field): Field => ({ ...field, is_required: 1 })

/** Where an order keeps what was chosen from a list of any kind. */
export const choice = 'gender'

export const menu = (name: string, label: string, hint: string, options: string[]) =>
  field('menu', name, label, hint, { field: options.join('\r\n') })

/** Between two cards of the form, and within one. */
export const gap = field('bgSeparate', '')
export const line = field('separate', '')

export const receive = (label: string, hint: string) => field('address', 'receive', label, hint)
export const toMe = receive('收货地址', '请选择收货地址')
export const start = (label: string, hint: string) => field('address', 'rider', label, hint)

export const note = (label: string, hint: string) => field('textarea', 'content', label, hint)
export const photos = field('image', 'image', '参考图片', '请上传图片')
export const soon = field('date', 'delivery_time', '送达时间', '请选择送达时间', {
  first_text: '立即送达',
})
const tip = field('input', 'tips', '小费', '加点小费，接单更快')
export const coupon = field('coupon', 'coupon_id', '优惠券', '暂无可用优惠券')
export const secret = field('checkbox', 'goodcode', '收货码')
export const alone = field('checkbox', 'service_exclusive', '专人直送')

/** What most forms end with. */
export const money = [tip, line, coupon]
export const atTheEnd = [gap, soon, line, ...money]
