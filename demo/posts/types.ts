export type Board = 'social' | 'campus'

/** A form item: its kind, the name under which posts keep it, its caption and what else it needs. */
type Item = [
  type: string,
  form_name: string,
  label_name: string,
  more?: { tips_text?: string; is_required?: 1; field?: string },
]

interface Fee {
  day: number
  /** Yuan. */
  fee: string
}

export interface PostType {
  id: number
  board: Board
  name: string
  description: string
  image: string
  is_anonymous: number
  is_task: number
  items: Item[]
  publish_fee: Fee[]
  top_fee: Fee[]
  tags: string[]
}

const type = (seed: Partial<PostType> & Pick<PostType, 'id' | 'board' | 'name'>): PostType => ({
  description: '',
  image: `/icons/${seed.name}.png`,
  is_anonymous: 0,
  is_task: 0,
  publish_fee: [],
  top_fee: [],
  tags: [],
  items: [],
  ...seed,
})

const title: Item = ['input', 'title', '标题', { is_required: 1, tips_text: '一句话说清楚' }]
const contents: Item = [
  'textarea',
  'contents',
  '详情',
  { is_required: 1, tips_text: '说说具体情况' },
]
const image: Item = ['image', 'image', '图片']
const contact: Item = [
  'connect_input',
  'connect_input',
  '联系电话',
  { is_required: 1, tips_text: '请填写手机号' },
]
const reward: Item = [
  'fee_input',
  'reward_money',
  '跑腿报酬',
  { is_required: 1, tips_text: '愿意出多少' },
]

export const types: PostType[] = [
  type({
    id: 11,
    board: 'social',
    name: '房屋租售',
    description: '租房卖房，房东直联',
    items: [
      title,
      ['radio', 'way', '方式', { is_required: 1, field: '出租\n求租\n出售' }],
      ['checkbox', 'fittings', '配套', { field: '电梯\r\n空调\r\n独立卫浴\r\n可养宠物' }],
      ['separate', '', ''],
      contents,
      image,
      ['bgSeparate', '', ''],
      contact,
    ],
    publish_fee: [
      { day: 7, fee: '2.00' },
      { day: 30, fee: '6.00' },
    ],
    top_fee: [
      { day: 1, fee: '3.00' },
      { day: 7, fee: '15.00' },
    ],
    tags: ['房东直租', '随时看房', '近菜场', '拎包入住'],
  }),
  type({
    id: 12,
    board: 'social',
    name: '二手闲置',
    description: '家里用不上的，给它找个新家',
    items: [title, contents, image, contact],
    tags: ['自提', '可小刀', '几乎全新'],
  }),
  type({
    id: 13,
    board: 'social',
    name: '邻里树洞',
    description: '匿名说说心里话',
    is_anonymous: 1,
    items: [contents, image],
  }),
  type({
    id: 31,
    board: 'campus',
    name: '代取快递',
    is_task: 1,
    items: [title, contents, ['date_range', 'date_range', '送达时间'], reward, contact],
    tags: ['小件', '大件', '加急'],
  }),
  type({
    id: 32,
    board: 'campus',
    name: '代买带饭',
    is_task: 1,
    items: [title, contents, reward, contact],
  }),
  type({
    id: 33,
    board: 'campus',
    name: '二手书',
    items: [title, contents, image, contact],
    top_fee: [{ day: 3, fee: '1.00' }],
    tags: ['有笔记', '九成新'],
  }),
  type({
    id: 34,
    board: 'campus',
    name: '表白墙',
    is_anonymous: 1,
    items: [contents, image],
  }),
]

export const typeOf = (board: Board, id: unknown) =>
  types.find(type => type.board === board && String(type.id) === String(id))
