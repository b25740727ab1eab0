/*
 * Lists the types of errand for helping, printing, driving someone's car and riding in one, as
 * plain data. Each entry puts together its form from the field builders, in the order in which the
 * app shows it, and adds surcharges, weights or a tariff where it has them. Both kinds of ride
 * share one form through ride, which takes the fields that differ.
 */
import {
  atTheEnd,
  choice,
  field,
  gap,
  line,
  menu,
  money,
  note,
  photos,
  receive,
  required,
  soon,
  start,
  toMe,
  type Field,
} from './fields'
import { choices, type Seed } from './seed'
import { tariff } from './tariffs'

/**
 * Ids 41 to 46 share the leading 4, which shownType sends as type_id. Moving goods has its own
 * tariff: 3.5 km costs 20 plus 4 for each of two begun kilometres, so 28 yuan. Sending parcels
 * sets hasOnlyTables, which empties its price rules in words but keeps its weights. The last type
 * has no fields, so hasPlace is false and no position is asked for.
 */
export const help: Seed[] = [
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
    isWeighed: true,
    charges: [
      {
        id: 1,
        name: '寄往',
        open: 1,
        default_first: 1,
        subs: choices(
          ['本市', 0],
          ['省内', 2],
          ['江浙沪', 3],
          ['华中', 5],
          ['华南', 5],
          ['华北', 6],
          ['西南', 8],
          ['东北', 8],
          ['西北', 10],
          ['新疆、西藏', 18],
          ['港澳台', 30],
        ),
      },
    ],
    hasOnlyTables: true,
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
      field('select', choice, '技能要求', '不限', {
        field: ['搬得动重物', '会用电钻', '懂电脑'].join('\n'),
      }),
      ...atTheEnd,
    ],
  },
  {
    id: 45,
    name: '上门保洁',
    picture: 'broom',
    forms: [
      receive('上门地址', '请选择上门地址'),
      gap,
      note('打扫哪里', '例如：厨房油烟机，两扇窗户'),
      photos,
      ...atTheEnd,
    ],
    charges: [
      {
        id: 1,
        name: '保洁时长',
        open: 1,
        default_first: 1,
        subs: choices(['2小时', 60], ['3小时', 85], ['4小时', 110]),
      },
    ],
  },
  // The runner rings up to ask for everything.
  { id: 46, name: '电话帮办', picture: 'telephone-receiver', forms: [] },
]

export const print: Seed[] = [
  {
    id: 51,
    name: '文件打印',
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

/**
 * Puts the fields in about between the time and the money. They come with their own separators, so
 * a caller sets line between two of them but not at either end. soon is copied with a new label
 * and first choice, because the same object may stand in other forms.
 */
const ride = (from: string, ...about: Field[]): Field[] => [
  start(from, '你在哪儿'),
  line,
  receive('目的地', '要去哪儿'),
  gap,
  { ...soon, label_name: '用车时间', first_text: '现在出发' },
  line,
  ...about,
  gap,
  ...money,
]

/**
 * The two places come from ride, so only the gearbox and the parking spot are listed here.
 */
export const drive: Seed[] = [
  {
    id: 61,
    name: '酒后代驾',
    picture: 'automobile',
    forms: ride(
      '出发地',
      menu(choice, '变速箱', '请选择变速箱', ['自动挡', '手动挡']),
      line,
      note('车停在哪儿', '例如：地下二层B区，白色轿车'),
    ),
    remarks: ['车在路边', '车在地下车库', '到了打电话'],
  },
]

export const car: Seed[] = [
  {
    id: 71,
    name: '城市快车',
    picture: 'taxi',
    forms: ride(
      '上车点',
      menu(choice, '乘车人数', '请选择乘车人数', ['1人', '2人', '3人', '4人']),
      line,
      note('给司机留言', '例如：有两件大行李'),
    ),
    remarks: ['有行李', '带小孩', '带宠物'],
  },
]
