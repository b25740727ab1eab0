import { refuse, type Call } from '../protocol/call'
import { records, type Operator } from '../protocol/operator'
import {
  alone,
  coupon,
  field,
  gap,
  line,
  menu,
  note,
  photos,
  receive,
  required,
  secret,
  soon,
  start,
  tip,
  type Field,
} from './fields'
import { tariff, type Tariff } from './tariffs'

interface Choice {
  i: number
  n: string
  p: number
  icon: string
}

const choices = (...rows: [name: string, price: number, picture?: string][]): Choice[] =>
  rows.map(([n, p, picture], index) => ({
    i: index + 1,
    n,
    p,
    icon: picture ? `/icons/${picture}.png` : '',
  }))

/** What the operator offers as one type of errand. Its id begins with the number of its kind. */
interface Seed {
  id: number
  name: string
  /** English words that name its picture. */
  picture: string
  en_name?: string
  forms: Field[]
  /** Values of the order that the customer can't change. */
  fixed?: Record<string, string | number>
  remarks?: string[]
  tariff?: Tariff
  /** Priced by weight too. */
  isWeighed?: boolean
  /** Vehicles with their surcharge `p` in yuan; those without `c` are not offered. */
  tools?: { n: string; p: number; c: 0 | 1 }[]
  charges?: { id: number; name: string; open: 0 | 1; default_first: 0 | 1; subs: Choice[] }[]
  /** Offers a code that the runner must give to get the goods to the customer's door. */
  hasCode?: boolean
  /** Yuan for a runner who carries nothing else. */
  alone?: number
}

const money = [tip, line, coupon]
const atTheEnd = [gap, soon, line, ...money]

const kit = (name: string) => field('address_kit', name, '购买地址', '请选择购买地址')
const budget = field('input', 'price', '商品预算', '请填写预算，多退少补')
const toMe = receive('收货地址', '请选择收货地址')

const buy: Seed[] = [
  {
    id: 11,
    name: '帮我买',
    picture: 'shopping-bags',
    forms: [
      required(note('想买什么', '例如：鼓楼街的桂花糕两盒，要现做的')),
      photos,
      gap,
      kit('rider'),
      line,
      toMe,
      gap,
      required(budget),
      line,
      field('checkbox', 'ride_box', '需要保温箱'),
      line,
      alone,
      ...atTheEnd,
    ],
    remarks: ['要小票', '不要香菜', '少冰', '缺货先电话联系'],
    alone: 6,
  },
  {
    id: 12,
    name: '店铺代购',
    picture: 'convenience-store',
    en_name: 'proxy_shopping',
    forms: [
      field('proxyShopping', 'proxyShopping', '代购店铺', '请选择代购店铺'),
      gap,
      toMe,
      gap,
      budget,
      line,
      note('', '口味、忌口等要求'),
      ...atTheEnd,
    ],
  },
  {
    id: 13,
    name: '帮买药',
    picture: 'pill',
    forms: [
      required(note('药品名称', '例如：布洛芬缓释胶囊一盒')),
      gap,
      kit('rider_simple'),
      line,
      toMe,
      gap,
      menu('gender', '用药人', '请选择用药人', ['成人男性', '成人女性', '儿童', '老人']),
      ...atTheEnd,
    ],
    remarks: ['饭前能吃的', '不要胶囊', '儿童剂型'],
  },
]

const send: Seed[] = [
  {
    id: 21,
    name: '帮我送',
    picture: 'package',
    forms: [
      receive('发货地址', '请选择发货地址'),
      line,
      start('收货地址', '请选择收货地址'),
      gap,
      note('物品描述', '送的是什么，有什么要注意'),
      photos,
      gap,
      secret,
      line,
      alone,
      ...atTheEnd,
    ],
    remarks: ['易碎轻放', '当面验货', '到了打电话'],
    isWeighed: true,
    tools: [
      { n: '自行车', p: 0, c: 0 },
      { n: '电动车', p: 0, c: 1 },
      { n: '小轿车', p: 8, c: 1 },
      { n: '面包车', p: 25, c: 1 },
    ],
    charges: [
      {
        id: 1,
        name: '物品类型',
        open: 1,
        default_first: 1,
        subs: choices(
          ['日用品', 0, 'shopping-bags'],
          ['蛋糕', 4, 'birthday-cake'],
          ['鲜花', 3, 'bouquet'],
          ['数码', 2, 'laptop'],
          ['证件', 1, 'identification-card'],
        ),
      },
      {
        id: 2,
        name: '保价',
        open: 1,
        default_first: 0,
        subs: choices(['100元内', 1], ['500元内', 3], ['2000元内', 8]),
      },
      { id: 3, name: '节日祝福', open: 0, default_first: 1, subs: choices(['代写贺卡', 5]) },
    ],
    hasCode: true,
    alone: 5,
  },
  {
    id: 22,
    name: '文件急送',
    picture: 'envelope',
    forms: [
      receive('发件地址', '请选择发件地址'),
      line,
      start('收件地址', '请选择收件地址'),
      gap,
      required(secret),
      line,
      { ...required(soon), label_name: '取件时间', tips_text: '请选择取件时间' },
      line,
      coupon,
    ],
    fixed: { goodcode: 1 },
    hasCode: true,
  },
]

const fetch: Seed[] = [
  {
    id: 31,
    name: '帮我取',
    picture: 'handbag',
    forms: [
      start('取货地址', '请选择取货地址'),
      line,
      toMe,
      gap,
      note('取什么', '例如：前台的黑色雨伞，报我的名字'),
      photos,
      ...atTheEnd,
    ],
    isWeighed: true,
  },
  {
    id: 32,
    name: '驿站取件',
    picture: 'inbox-tray',
    forms: [
      start('取件地址', '请选择快递站点'),
      line,
      menu('pick_dealer', '快递站点', '请选择快递站点', ['其他站点']),
      line,
      required(field('input', 'form_good_code', '取件码', '请填写取件码')),
      line,
      field('input', 'pick_name', '收件人', '快递单上的姓名'),
      line,
      required(field('input', 'pick_tail', '手机尾号', '请填写手机尾号')),
      gap,
      toMe,
      ...atTheEnd,
    ],
    isWeighed: true,
  },
  {
    id: 33,
    name: '多件代取',
    picture: 'delivery-truck',
    forms: [
      required(field('express_info', 'express_info', '取件物品', '请添加取件物品')),
      gap,
      toMe,
      ...atTheEnd,
    ],
    tariff: tariff(3, 3, 1),
  },
]

const help: Seed[] = [
  {
    id: 41,
    name: '排队占位',
    picture: 'hourglass-done',
    forms: [
      field('address', 'receive_simple', '排队地点', '请选择排队地点'),
      line,
      field('date', 'delivery_time_simple', '到场时间'),
      gap,
      note('排什么队', '例如：文庙博物馆周末早场'),
      gap,
      ...money,
    ],
    charges: [
      {
        id: 1,
        name: '排队时长',
        open: 1,
        default_first: 1,
        subs: choices(['半小时内', 0], ['1小时', 10], ['2小时', 25]),
      },
    ],
  },
  {
    id: 42,
    name: '搬搬抬抬',
    picture: 'chair',
    forms: [
      field('address', 'rider_simple', '搬出地址', '请选择搬出地址'),
      line,
      field('address', 'receive_simple', '搬入地址', '请选择搬入地址'),
      gap,
      photos,
      ...atTheEnd,
    ],
    isWeighed: true,
    tariff: tariff(20, 2, 4),
  },
  {
    id: 43,
    name: '代寄快递',
    picture: 'outbox-tray',
    forms: [
      receive('上门地址', '请选择上门地址'),
      line,
      required(menu('pick_dealer', '快递公司', '请选择快递公司', ['顺丰', '中通', '京东', '邮政'])),
      ...atTheEnd,
    ],
  },
  {
    id: 44,
    name: '万能帮办',
    picture: 'handshake',
    forms: [
      required(note('要办的事', '说说要帮什么忙')),
      // The app has no drawing for this field yet.
      field('voice', 'voice_note', '语音说明', '按住说话'),
      gap,
      receive('办事地点', '请选择办事地点'),
      line,
      field('select', 'skill', '技能要求', '不限'),
      ...atTheEnd,
    ],
  },
  { id: 45, name: '上门保洁', picture: 'broom', forms: [] },
]

const print: Seed[] = [
  {
    id: 51,
    name: '帮我打印',
    picture: 'printer',
    en_name: 'send_print',
    forms: [
      field('file', 'print_file', '打印文件', '请先上传文件'),
      line,
      field('number', 'print_number', '打印份数'),
      line,
      field('checkbox', 'color', '彩色打印'),
      line,
      field('checkbox', 'page', '双面打印'),
      gap,
      toMe,
      ...atTheEnd,
    ],
  },
]

const ride = (from: string): Field[] => [
  start(from, '你在哪儿'),
  line,
  receive('目的地', '要去哪儿'),
  ...atTheEnd,
]

/** Until the operator offers something of a kind, its list is empty. */
export const kinds = records('errandKinds', () => [
  { kind: 'buy', name: '帮我买', tips: '', tariff: tariff(6, 3, 2), types: buy },
  { kind: 'send', name: '帮我送', tips: '快', tariff: tariff(6, 3, 2), types: send },
  { kind: 'fetch', name: '帮我取', tips: '', tariff: tariff(5, 3, 1.5), types: fetch },
  { kind: 'help', name: '帮帮忙', tips: '新', tariff: tariff(12, 3, 2), types: help },
  { kind: 'print', name: '帮打印', tips: '', tariff: tariff(3, 3, 1), types: print },
  {
    kind: 'drive',
    name: '代驾',
    tips: '夜间',
    tariff: tariff(38, 5, 4),
    types: [{ id: 61, name: '酒后代驾', picture: 'automobile', forms: ride('出发地') }] as Seed[],
  },
  {
    kind: 'call_car',
    name: '打车',
    tips: '',
    tariff: tariff(9, 3, 2.5),
    types: [{ id: 71, name: '城市快车', picture: 'taxi', forms: ride('上车点') }] as Seed[],
  },
  { kind: 'recycle', name: '旧物回收', tips: '', tariff: tariff(0, 3, 2), types: [] as Seed[] },
])

/** The types of errand with what they take from their kind. */
export const types = (operator: Operator) =>
  kinds(operator).flatMap(({ kind, tariff, types }) =>
    types.map(type => ({ kind, tariff, ...type })),
  )

export type ErrandType = ReturnType<typeof types>[number]

/** The type that a request is about. */
export const typeOf = ({ operator, fields }: Call) =>
  types(operator).find(({ id }) => String(id) === fields.type_id) ?? refuse('该跑腿服务已下线')
