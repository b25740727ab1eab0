/**
 * Holds the table of post types for two boards, social and campus, and finds one of them by board
 * and id. Each entry passes through `type`, which fills in defaults and turns a bare icon name
 * into a path. Forms are put together from shared item constants and from items written on the
 * spot where a type needs another caption or its own choices. The table is built once, when the
 * module loads, and `typeOf` hands out its entries themselves, not copies.
 */
export type Board = 'social' | 'campus'

/** A form item: its kind, the name under which posts keep it, its caption and what else it needs. */
type Item = [
  type: string,
  form_name: string,
  label_name: string,
  more?: { tips_text?: string; is_required?: 1; field?: string },
]

/**
 * A number of days and the amount that goes with it. The amount is text with two decimals
 * throughout the table, so convert it before calculating: '3.00' + '15.00' would give '3.0015.00'.
 */
interface Fee {
  day: number
  /** Yuan. */
  fee: string
}

export interface PostType {
  /**
   * Unique across both boards in this table: social takes 11 to 19, campus 31 to 41. `typeOf`
   * returns the first match, so a number used twice on one board would hide the later entry.
   */
  id: number
  board: Board
  name: string
  description: string
  image: string
  /**
   * 1 for 13 and 34, whose forms ask for contents and pictures only, with neither a title nor a
   * phone number.
   */
  is_anonymous: number
  /**
   * 1 for 31, 32 and 35, each of which also has a required `reward_money` item.
   */
  is_task: number
  /**
   * Choices sit in `field` as one text, parted by line breaks. The fittings of 11 use \r\n and the
   * other lists \n, so splitting on \n alone would leave a \r on some choices.
   */
  items: Item[]
  publish_fee: Fee[]
  top_fee: Fee[]
  tags: string[]
}

type Seed = Partial<PostType> & Pick<PostType, 'id' | 'board' | 'name' | 'description' | 'image'>

/**
 * `image` is taken out of the seed, or the spread would put the bare name back over the path:
 * 'key' becomes '/icons/key.png'. The spread comes last so that given values beat the defaults; a
 * field given as undefined would win too. The empty arrays are new for each call, so types don't
 * share them.
 */
const type = ({ image, ...seed }: Seed): PostType => ({
  image: `/icons/${image}.png`,
  is_anonymous: 0,
  is_task: 0,
  publish_fee: [],
  top_fee: [],
  tags: [],
  items: [],
  ...seed,
})

/**
 * This and the item constants below are the same arrays in each type that lists them, so changing
 * one in place would change all of those forms. 15 and 41 write their own 'title' item for another
 * caption.
 */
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
const price: Item = ['fee_input', 'price', '想卖', { tips_text: '多少元' }]
/**
 * 31 and 32 use this. 35 writes its own with another caption but keeps the name 'reward_money', so
 * the sum has one name in all three.
 */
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
    image: 'house-with-garden',
    items: [
      title,
      ['radio', 'way', '方式', { is_required: 1, field: '出租\n求租\n出售' }],
      ['checkbox', 'fittings', '配套', { field: '电梯\r\n空调\r\n独立卫浴\r\n可养宠物' }],
      ['fee_input', 'price', '月租或售价', { tips_text: '多少元' }],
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
    image: 'couch-and-lamp',
    items: [title, price, contents, image, contact],
    top_fee: [{ day: 3, fee: '2.00' }],
    tags: ['自提', '可小刀', '几乎全新'],
  }),
  type({
    id: 13,
    board: 'social',
    name: '邻里树洞',
    description: '匿名说说心里话',
    image: 'deciduous-tree',
    is_anonymous: 1,
    items: [contents, image],
  }),
  type({
    id: 14,
    board: 'social',
    name: '招聘求职',
    description: '家门口的工作',
    image: 'briefcase',
    items: [
      title,
      ['radio', 'way', '类型', { is_required: 1, field: '招人\n找活' }],
      ['input', 'pay', '薪资', { tips_text: '例如 5000 一个月，或 20 一小时' }],
      contents,
      image,
      contact,
    ],
    publish_fee: [
      { day: 15, fee: '5.00' },
      { day: 30, fee: '8.00' },
    ],
    top_fee: [{ day: 3, fee: '6.00' }],
    tags: ['日结', '包吃', '包住', '可兼职', '不限经验'],
  }),
  type({
    id: 15,
    board: 'social',
    name: '顺风拼车',
    description: '同路的人，一起走',
    image: 'automobile',
    items: [
      ['radio', 'way', '我是', { is_required: 1, field: '车主\n乘客' }],
      ['input', 'title', '路线', { is_required: 1, tips_text: '从哪里到哪里' }],
      ['input', 'seats', '人数', { tips_text: '几个座位或几个人' }],
      contents,
      contact,
    ],
    tags: ['可带行李', '走高速', '每天往返'],
  }),
  type({
    id: 16,
    board: 'social',
    name: '宠物之家',
    description: '领养、寄养和走失',
    image: 'paw-prints',
    items: [title, contents, image, contact],
    top_fee: [{ day: 1, fee: '0.50' }],
    tags: ['已绝育', '已打疫苗', '急寻'],
  }),
  type({
    id: 17,
    board: 'social',
    name: '师傅上门',
    description: '水电、开锁、搬家、保洁',
    image: 'toolbox',
    items: [
      title,
      ['checkbox', 'skills', '会做的', { field: '水电\n家电\n家具\n搬家\n保洁' }],
      contents,
      image,
      contact,
    ],
    publish_fee: [{ day: 30, fee: '10.00' }],
    top_fee: [
      { day: 1, fee: '3.00' },
      { day: 7, fee: '15.00' },
    ],
    tags: ['当天上门', '明码标价', '老街坊'],
  }),
  type({
    id: 18,
    board: 'social',
    name: '寻物招领',
    description: '丢了的，捡到的',
    image: 'key',
    items: [title, contents, image, contact],
    tags: ['丢了', '捡到'],
  }),
  type({
    id: 19,
    board: 'social',
    name: '街坊搭伙',
    description: '下棋、跳舞、爬山，都缺一个人',
    image: 'ping-pong',
    items: [title, contents, image, contact],
    tags: ['周末', '晚上', '老少都行'],
  }),
  type({
    id: 31,
    board: 'campus',
    name: '代取快递',
    description: '顺路帮同学带一件',
    image: 'package',
    is_task: 1,
    items: [title, contents, ['date_range', 'date_range', '送达时间'], reward, contact],
    tags: ['小件', '大件', '加急'],
  }),
  type({
    id: 32,
    board: 'campus',
    name: '代买带饭',
    description: '不想下楼，就喊一声',
    image: 'takeout-box',
    is_task: 1,
    items: [title, contents, reward, contact],
  }),
  type({
    id: 33,
    board: 'campus',
    name: '二手书',
    description: '学长学姐的笔记还在里面',
    image: 'books',
    items: [title, price, contents, image, contact],
    top_fee: [{ day: 3, fee: '1.00' }],
    tags: ['有笔记', '九成新'],
  }),
  type({
    id: 34,
    board: 'campus',
    name: '表白墙',
    description: '说不出口的，写在这里',
    image: 'love-letter',
    is_anonymous: 1,
    items: [contents, image],
  }),
  type({
    id: 35,
    board: 'campus',
    name: '搭把手',
    description: '搬宿舍、排队、修电脑',
    image: 'flexed-biceps',
    is_task: 1,
    items: [
      title,
      contents,
      image,
      ['date_range', 'date_range', '哪几天'],
      ['fee_input', 'reward_money', '酬劳', { is_required: 1, tips_text: '愿意出多少' }],
      contact,
    ],
    top_fee: [{ day: 1, fee: '1.00' }],
    tags: ['力气活', '技术活', '半小时以内'],
  }),
  type({
    id: 36,
    board: 'campus',
    name: '失物招领',
    description: '校园卡、耳机和伞',
    image: 'umbrella',
    items: [title, contents, image, contact],
    tags: ['丢了', '捡到'],
  }),
  type({
    id: 37,
    board: 'campus',
    name: '闲置转让',
    description: '毕业带不走的',
    image: 'guitar',
    items: [title, price, contents, image, contact],
    top_fee: [{ day: 3, fee: '1.00' }],
    tags: ['可小刀', '自提', '送到楼下'],
  }),
  type({
    id: 38,
    board: 'campus',
    name: '找搭子',
    description: '跑步、自习、看展，都有人陪',
    image: 'badminton',
    items: [title, contents, image, contact],
    tags: ['运动', '自习', '吃饭', '周末'],
  }),
  type({
    id: 39,
    board: 'campus',
    name: '兼职实习',
    description: '课余能做的事',
    image: 'laptop',
    items: [title, ['input', 'pay', '薪资', { tips_text: '怎么算钱' }], contents, contact],
    publish_fee: [{ day: 15, fee: '2.00' }],
    tags: ['日结', '周末', '线上'],
  }),
  type({
    id: 40,
    board: 'campus',
    name: '拼车回家',
    description: '放假了，一起走',
    image: 'minibus',
    items: [title, ['date_range', 'date_range', '哪天走'], contents, contact],
    tags: ['去高铁站', '去机场', '还差一人'],
  }),
  type({
    id: 41,
    board: 'campus',
    name: '食堂测评',
    description: '今天哪个窗口值得排队',
    image: 'steaming-bowl',
    items: [
      ['input', 'title', '哪个窗口', { is_required: 1, tips_text: '几食堂几楼，吃的什么' }],
      ['radio', 'taste', '味道', { field: '好吃\n一般\n快跑' }],
      contents,
      image,
    ],
    tags: ['便宜', '量大', '要排队'],
  }),
]

/**
 * Ids are compared as text, so one from a form matches: '12' finds 12, while '012' finds nothing.
 * The board must match too: 12 on 'campus' gives undefined, as an unknown id does.
 */
export const typeOf = (board: Board, id: unknown) =>
  types.find(type => type.board === board && String(type.id) === String(id))
