import type { Operator } from '../protocol/operator'
import { users } from '../users/records'

export const cates = [
  { id: 1, name: '体育竞技', icon: '/icons/basketball.png', intro: '球场、跑道和泳池里的汗水' },
  { id: 2, name: '音乐舞蹈', icon: '/icons/guitar.png', intro: '唱起来，跳起来，上台去' },
  { id: 3, name: '学术科技', icon: '/icons/robot.png', intro: '把课本上的东西做出来' },
  { id: 4, name: '文艺创作', icon: '/icons/artist-palette.png', intro: '写字、画画、拍照、做手工' },
  { id: 5, name: '公益实践', icon: '/icons/seedling.png', intro: '为别人花一点时间' },
  { id: 6, name: '生活兴趣', icon: '/icons/teapot.png', intro: '好吃的、好玩的、毛茸茸的' },
]

interface Seed {
  name: string
  cate: number
  icon: string
  intro: string
  tags: string[]
  members: number
  asks?: string[]
  closed?: true
  activities?: string[]
}

const seeds: Seed[] = [
  {
    name: '追风篮球社',
    cate: 1,
    icon: 'basketball',
    intro: '每周三、周五晚上东操场见。会不会打不要紧，来了就有人教。',
    tags: ['零基础友好', '每周两练', '校内联赛'],
    members: 23,
    activities: ['新老生友谊赛', '三分球大赛', '裁判入门课'],
  },
  {
    name: '拾光摄影协会',
    cate: 4,
    icon: 'camera',
    intro: '手机也能拍出好照片。每月一次外拍，期末办一场小展。',
    tags: ['外拍', '修图课'],
    members: 14,
    asks: ['name', 'phone', 'grade'],
    activities: ['老城扫街外拍', '暗房体验'],
  },
  {
    name: '半个音符吉他社',
    cate: 2,
    icon: 'guitar',
    intro: '从三个和弦开始。社里有琴可以借，学会一首歌就能上草坪音乐会。',
    tags: ['可借琴', '草坪音乐会', '新手班'],
    members: 17,
    activities: ['草坪音乐会'],
  },
  {
    name: '机器人与人工智能实践与创新研究联合会',
    cate: 3,
    icon: 'robot',
    intro: '焊接、写代码、调参数，然后看它撞墙。欢迎各个专业的同学。',
    tags: ['竞赛', '开放实验室'],
    members: 11,
    asks: ['name', 'phone', 'grade', 'number'],
    activities: ['循迹小车工作坊'],
  },
  {
    name: '流浪猫守护队',
    cate: 5,
    icon: 'cat-face',
    intro: '给校园里的猫喂食、绝育、找家。每人每周只需要一个小时。',
    tags: ['排班喂食', '领养'],
    members: 26,
    activities: ['领养日'],
  },
  {
    name: '晨跑俱乐部',
    cate: 1,
    icon: 'running-shoe',
    intro: '六点半，北门集合。下雨不跑，改吃早饭。',
    tags: ['早起'],
    members: 9,
  },
  {
    name: '话剧社',
    cate: 2,
    icon: 'performing-arts',
    intro: '演员、编剧、灯光、道具，都缺人。',
    tags: ['年度大戏', '剧本围读'],
    members: 12,
    activities: ['剧本围读会'],
  },
  { name: '茶友会', cate: 6, icon: 'teapot', intro: '安静喝茶，偶尔聊天。', tags: [], members: 6 },
  {
    name: '推理桌游社',
    cate: 6,
    icon: 'game-die',
    intro: '周末下午开局，最后一个到的人当主持。',
    tags: ['剧本', '狼人'],
    members: 15,
  },
  {
    name: '诗歌与散步',
    cate: 4,
    icon: 'books',
    intro: '带一首诗来，走一段路。',
    tags: ['读诗'],
    members: 5,
    closed: true,
  },
  {
    name: '数学建模小组',
    cate: 3,
    icon: 'abacus',
    intro: '从国赛到美赛，一起熬三天三夜。',
    tags: ['竞赛', '组队'],
    members: 10,
    asks: ['name', 'grade'],
  },
  {
    name: '乡村支教队',
    cate: 5,
    icon: 'school',
    intro: '暑假两周，教孩子们你最喜欢的东西。',
    tags: ['暑期'],
    members: 8,
  },
]

const students: [name: string, picture: string][] = [
  ['奶茶续命', 'early-cat'],
  ['图书馆占座王', 'xiaoman'],
  ['木木三', 'momo'],
  ['江边慢跑', 'ajie'],
  ['不想早八', 'zaoba'],
  ['小橘子', 'juzi'],
  ['今天也在改论文的第三版开题报告', 'lunwen'],
  ['Ivy', 'ivy'],
  ['阿肆', 'asi'],
  ['食堂二楼常客', 'shitang'],
]

export interface Club {
  id: number
  name: string
  intro: string
  icon: string
  background_images: string[]
  tags: string[]
  limit_count: string
  join_condition: string[]
  cate: (typeof cates)[number]
  status: number
}

export interface Member {
  id: number
  club_id: number
  uid: number
  user: { nick_name: string; avatar_url: string }
  /** 2 leader, 1 deputy, 0 member. */
  role: number
  /** 0 while the application waits. */
  status: number
  name: string
  phone: string
  grade: string
  number: string
  joined_at: number
}

const FIRST_STUDENT = 42_001

export const seededClubs = (): Club[] =>
  seeds.map(
    ({ name, cate, icon, intro, tags, members, asks = ['name', 'phone'], closed }, index) => ({
      id: 301 + index,
      name,
      intro,
      icon: `/icons/${icon}.png`,
      background_images: [1, 2].map(at => `/posts/${icon}-${at}.png`),
      tags,
      limit_count: String(members + 30),
      join_condition: asks,
      cate: cates[cate - 1],
      status: closed ? 0 : 1,
    }),
  )

const DAY = 86_400

/** The seeded customer leads the first club, is a deputy of the second and a member of the third. */
const ownRoles = [2, 1, 0]

export function seededMembers(operator: Operator): Member[] {
  const [own] = users(operator)
  const now = operator.now()
  let id = 800_000
  return seeds.flatMap((seed, index) =>
    Array.from({ length: seed.members + 2 }, (_, at): Member => {
      const isOwn = at === 1 && index < ownRoles.length
      const hasApplied = at >= seed.members
      const student = (index * 3 + at) % students.length
      const [nick_name, picture] = students[student]
      const leads = ownRoles[index] === 2 ? isOwn : at === 0
      return {
        id: ++id,
        club_id: 301 + index,
        uid: isOwn ? own.uid : FIRST_STUDENT + at * 100 + student,
        user: isOwn ? own : { nick_name, avatar_url: `/avatars/${picture}.png` },
        role: hasApplied ? 0 : isOwn ? ownRoles[index] : leads ? 2 : at === 2 ? 1 : 0,
        status: hasApplied ? 0 : 1,
        name: at % 4 === 3 ? '' : nick_name.slice(0, 3),
        phone: `1390000${7100 + student}`,
        grade: at % 3 ? '2024级软件二班' : '',
        number: at % 5 ? '' : `2024${10_000 + at}`,
        joined_at: now - (seed.members - at + 3) * DAY,
      }
    }),
  )
}

export interface Activity {
  id: number
  club_id: number
  name: string
  icon: string
  count: number
}

export const seededActivities = (): Activity[] =>
  seeds
    .flatMap(({ activities = [], icon }, index) =>
      activities.map(name => ({ club_id: 301 + index, name, icon: `/posts/${icon}-3.png` })),
    )
    .map((activity, index) => ({ id: 501 + index, count: 12 + ((index * 29) % 160), ...activity }))
