/*
 * Builds the clubs, members and activities that the demo starts with. One table of seeds feeds all
 * three factories, and a club's position in it decides its id, so the three sets of rows agree
 * without looking each other up. People are drawn from a fixed list by arithmetic instead of
 * chance, which gives the same members on each start; only their dates follow the operator's
 * clock. The seeded customer is placed in a few clubs by position, to show each role and a waiting
 * application.
 */
import type { Operator } from '../protocol/operator'
import { neighbours, type Name } from '../posts/people'
import { users } from '../users/records'

/**
 * A seed refers to a category by number and finds it at that number minus one, so the ids must run
 * from 1 in the order of this list.
 */
export const cates = [
  { id: 1, name: '体育竞技', icon: '/icons/basketball.png', intro: '球场、跑道和泳池里的汗水' },
  { id: 2, name: '音乐舞蹈', icon: '/icons/guitar.png', intro: '唱起来，跳起来，上台去' },
  { id: 3, name: '学术科技', icon: '/icons/robot.png', intro: '把课本上的东西做出来' },
  { id: 4, name: '文艺创作', icon: '/icons/artist-palette.png', intro: '写字、画画、拍照、做手工' },
  { id: 5, name: '公益实践', icon: '/icons/seedling.png', intro: '为别人花一点时间' },
  { id: 6, name: '生活兴趣', icon: '/icons/teapot.png', intro: '好吃的、好玩的、毛茸茸的' },
  { id: 7, name: '户外探索', icon: '/icons/tent.png', intro: '走出校门，去看山和星星' },
  { id: 8, name: '语言文化', icon: '/icons/speech-balloon.png', intro: '换一种说话的方式' },
]

interface Seed {
  name: string
  cate: number
  /** What its pictures show, the main thing first. */
  shown: [string, string, string]
  intro: string
  tags: string[]
  /**
   * Admitted members only. Two applicants are added on top, and the limit is set 30 above this
   * number.
   */
  members: number
  /**
   * The fields an applicant must fill in; name and phone when left out.
   */
  asks?: string[]
  closed?: true
  activities?: string[]
}

/**
 * The order matters: the first club gets id 301, the next 302, and ownRoles and APPLIED point at
 * clubs by position. Inserting a club near the top moves the customer's roles to other clubs, so
 * new ones belong at the end.
 */
const seeds: Seed[] = [
  {
    name: '追风篮球社',
    cate: 1,
    shown: ['basketball', 'stadium', 'trophy'],
    intro: '每周三、周五晚上东操场见。会不会打不要紧，来了就有人教。',
    tags: ['零基础友好', '每周两练', '校内联赛'],
    members: 23,
    activities: ['新老生友谊赛', '三分球大赛', '裁判入门课'],
  },
  {
    name: '拾光摄影协会',
    cate: 4,
    shown: ['camera', 'framed-picture', 'film-frames'],
    intro: '手机也能拍出好照片。每月一次外拍，期末办一场小展。',
    tags: ['外拍', '修图课'],
    members: 14,
    asks: ['name', 'phone', 'grade'],
    activities: ['老城扫街外拍', '暗房体验'],
  },
  {
    name: '半个音符吉他社',
    cate: 2,
    shown: ['guitar', 'microphone', 'musical-notes'],
    intro: '从三个和弦开始。社里有琴可以借，学会一首歌就能上草坪音乐会。',
    tags: ['可借琴', '草坪音乐会', '新手班'],
    members: 17,
    activities: ['草坪音乐会'],
  },
  {
    name: '机器人与人工智能实践与创新研究联合会',
    cate: 3,
    shown: ['robot', 'laptop', 'gear'],
    intro: '焊接、写代码、调参数，然后看它撞墙。欢迎各个专业的同学。',
    tags: ['竞赛', '开放实验室'],
    members: 11,
    asks: ['name', 'phone', 'grade', 'number'],
    activities: ['循迹小车工作坊'],
  },
  {
    name: '流浪猫守护队',
    cate: 5,
    shown: ['cat-face', 'potted-plant', 'red-heart'],
    intro: '给校园里的猫喂食、绝育、找家。每人每周只需要一个小时。',
    tags: ['排班喂食', '领养'],
    members: 26,
    activities: ['领养日'],
  },
  {
    name: '晨跑俱乐部',
    cate: 1,
    shown: ['running-shoe', 'sunrise', 'croissant'],
    intro: '六点半，北门集合。下雨不跑，改吃早饭。',
    tags: ['早起'],
    members: 9,
  },
  {
    name: '话剧社',
    cate: 2,
    shown: ['performing-arts', 'clapper-board', 'scroll'],
    intro: '演员、编剧、灯光、道具，都缺人。',
    tags: ['年度大戏', '剧本围读'],
    members: 12,
    activities: ['剧本围读会'],
  },
  {
    name: '茶友会',
    cate: 6,
    shown: ['teapot', 'teacup-without-handle', 'potted-plant'],
    intro: '安静喝茶，偶尔聊天。',
    tags: [],
    members: 6,
  },
  {
    name: '推理桌游社',
    cate: 6,
    shown: ['game-die', 'joker', 'chess-pawn'],
    intro: '周末下午开局，最后一个到的人当主持。',
    tags: ['剧本', '狼人'],
    members: 15,
    activities: ['通宵推理夜'],
  },
  {
    name: '诗歌与散步',
    cate: 4,
    shown: ['books', 'fountain-pen', 'deciduous-tree'],
    intro: '带一首诗来，走一段路。',
    tags: ['读诗'],
    members: 5,
    closed: true,
  },
  {
    name: '数学建模小组',
    cate: 3,
    shown: ['abacus', 'laptop', 'light-bulb'],
    intro: '从国赛到美赛，一起熬三天三夜。',
    tags: ['竞赛', '组队'],
    members: 10,
    asks: ['name', 'grade'],
  },
  {
    name: '乡村支教队',
    cate: 5,
    shown: ['school', 'backpack', 'kite'],
    intro: '暑假两周，教孩子们你最喜欢的东西。',
    tags: ['暑期'],
    members: 8,
  },
  {
    name: '街舞联盟',
    cate: 2,
    shown: ['headphone', 'microphone', 'musical-notes'],
    intro: '镜子前的两个小时，比刷手机过得快。每学期一场专场。',
    tags: ['零基础班', '专场演出'],
    members: 21,
    activities: ['迎新斗舞夜'],
  },
  {
    name: '羽毛球协会',
    cate: 1,
    shown: ['badminton', 'sports-medal', 'stadium'],
    intro: '周二、周四晚上包了体育馆四片场地，拍子可以借。',
    tags: ['包场', '可借拍'],
    members: 24,
    activities: ['双打积分赛'],
  },
  {
    name: '观星社',
    cate: 7,
    shown: ['telescope', 'ringed-planet', 'milky-way'],
    intro: '天台有一台老望远镜。晴天的晚上，来看土星的环。',
    tags: ['流星雨', '天台夜观'],
    members: 13,
    activities: ['英仙座流星雨露营', '天台看月亮'],
  },
  {
    name: '山野徒步队',
    cate: 7,
    shown: ['hiking-boot', 'mountain', 'tent'],
    intro: '每月一条新路线，最慢的人走在最前面。',
    tags: ['新手路线', '无痕山林'],
    members: 19,
    activities: ['澜江源头两日行'],
  },
  {
    name: '英语角',
    cate: 8,
    shown: ['speech-balloon', 'globe-showing-asia-australia', 'hot-beverage'],
    intro: '说错了没人笑。每周五傍晚，图书馆前的草坪。',
    tags: ['口语', '电影夜'],
    members: 16,
    activities: ['电影配音之夜'],
  },
  {
    name: '汉服与古风音乐社',
    cate: 8,
    shown: ['red-paper-lantern', 'musical-notes', 'cherry-blossom'],
    intro: '花朝、上巳、中秋，穿好看的衣服过古人的节。',
    tags: ['传统节日', '妆造教学'],
    members: 18,
    activities: ['中秋游园会'],
  },
  {
    name: '烘焙研究所',
    cate: 6,
    shown: ['shortcake', 'cupcake', 'croissant'],
    intro: '研究成果当场吃掉。材料费均摊，烤箱学校出。',
    tags: ['当场吃掉', '每周六'],
    members: 22,
    activities: ['生日蛋糕课'],
  },
  {
    name: '手绘与版画工作室',
    cate: 4,
    shown: ['artist-palette', 'paintbrush', 'framed-picture'],
    intro: '颜料管够，衣服别穿白的。',
    tags: ['周末画室', '毕业展'],
    members: 7,
  },
  {
    name: '绿色校园行动',
    cate: 5,
    shown: ['seedling', 'sunflower', 'recycling-symbol'],
    intro: '毕业季的旧物、食堂的厨余、楼顶的菜园，都归我们管。',
    tags: ['旧物回收', '楼顶菜园'],
    members: 12,
    activities: ['楼顶菜园开荒'],
  },
  {
    name: '火箭与航模队',
    cate: 3,
    shown: ['rocket', 'gear', 'light-bulb'],
    intro: '上个月飞了一百二十米，这个月想把它找回来。',
    tags: ['省赛', '3D打印'],
    members: 9,
    asks: ['name', 'phone', 'grade'],
    activities: ['水火箭公开赛'],
  },
  {
    name: '电影放映小组',
    cate: 4,
    shown: ['clapper-board', 'popcorn', 'film-frames'],
    intro: '周日晚上，阶梯教室 201。散场以后谁都不许剧透结局。',
    tags: ['每周一片', '映后聊天'],
    members: 20,
    activities: ['露天放映夜'],
  },
  {
    name: '滑板刷街队',
    cate: 1,
    shown: ['skateboard', 'running-shoe', 'sunset'],
    intro: '先学会摔，再学会滑。护具借给你，第一跤我们陪你摔。',
    tags: ['借护具', '新手教学'],
    members: 11,
  },
]

/** Who is in the clubs: first those who also write on the campus board. */
const writers: Name[] = [
  '奶茶续命',
  '图书馆占座王',
  '木木三',
  '阿哲',
  '晚安月亮',
  '一只会写代码但是不太会做饭的猫',
  '小鹿',
  '今天也要早起',
  '番茄炒蛋不放糖',
  '考研倒计时',
  '吉他社长',
  '芒果班戟',
  '夜跑五公里',
  '柠檬不酸',
  '学姐在线收书',
  '体育生也有春天',
]

/**
 * These people exist only here, so they get uids of their own from FIRST_STUDENT on: 42001 for the
 * first, 42014 for the last of the fourteen.
 */
const others: [nick_name: string, picture: string][] = [
  ['食堂二楼常客', 'steaming-bowl'],
  ['不想早八', 'koala'],
  ['小橘子', 'tangerine'],
  ['Ivy', 'woman-red-hair-light'],
  ['阿肆', 'man-light'],
  ['热心市民小陈', 'man-student-light'],
  ['云朵收集员', 'cloud'],
  ['七月的风', 'wind-face'],
  ['今晚不熬夜', 'owl'],
  ['南门烤冷面', 'rabbit-face'],
  ['拖延症晚期', 'sloth'],
  ['向日葵班长', 'sunflower'],
  ['Leo', 'lion'],
  ['糯米糍', 'hamster'],
]

const FIRST_STUDENT = 42_001

/**
 * The people whom seededMembers draws from by position. Neighbours keep the uid they have
 * elsewhere, so the same person appears on the campus board and in a club.
 */
const students = [
  ...neighbours.filter(({ nick_name }) => writers.includes(nick_name as Name)),
  ...others.map(([nick_name, picture], index) => ({
    uid: FIRST_STUDENT + index,
    nick_name,
    avatar_url: `/avatars/${picture}.png`,
  })),
]

/** What they tell a club that they want to join. */
const surnames = '陈林黄周吴徐孙胡朱高何郭马罗梁'
/**
 * With 15 surnames and 8 given names, which share no divisor, a full name comes back only after
 * 120 students.
 */
const givenNames = ['子涵', '一诺', '雨桐', '浩然', '思远', '可欣', '嘉怡', '宇航']
const classes = ['软件二班', '会计一班', '土木三班', '英语一班', '临床四班', '视觉传达班']

export interface Club {
  id: number
  name: string
  intro: string
  icon: string
  background_images: string[]
  tags: string[]
  /**
   * A number kept as text, so it has to be converted before it is compared with a count.
   */
  limit_count: string
  /**
   * Names of request fields, such as name or grade, that must not be blank when somebody applies.
   */
  join_condition: string[]
  cate: (typeof cates)[number]
  /**
   * 1 while the club takes applications, 0 when it is closed to them.
   */
  status: number
}

export interface Member {
  id: number
  club_id: number
  uid: number
  /**
   * A copy taken when the row is made, which later changes to the user's profile do not reach.
   */
  user: { nick_name: string; avatar_url: string }
  /** 2 leader, 1 deputy, 0 member. */
  role: number
  /** 0 while the application waits. */
  status: number
  /**
   * This and the next three are the applicant's answers, shown to the club's leader and deputies;
   * each may be empty.
   */
  name: string
  phone: string
  grade: string
  number: string
  /**
   * In seconds. For an applicant it is the time of the application, since admission does not
   * change it.
   */
  joined_at: number
}

/**
 * The file name lists the things in order, so basketball, stadium and trophy give
 * /clubs/basketball_stadium_trophy.png, and another order names another picture.
 */
const picture = (things: string[]) => `/clubs/${things.join('_')}.png`
/**
 * Rotates a list of three by doubling it and cutting out three. With by = 1, basketball, stadium,
 * trophy becomes stadium, trophy, basketball; by = 3 is the original order again.
 */
const turned = (things: string[], by: number) => [...things, ...things].slice(by % 3, (by % 3) + 3)

/**
 * A function, so that each call builds new club objects; editing a club replaces its fields and
 * leaves the seeds as they are.
 */
export const seededClubs = (): Club[] =>
  seeds.map(
    ({ name, cate, shown, intro, tags, members, asks = ['name', 'phone'], closed }, index) => ({
      id: 301 + index,
      name,
      intro,
      icon: `/clubs/${shown[0]}.png`,
      background_images: [picture(shown), picture(turned(shown, 1))],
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
/** The club that has yet to answer the customer. */
const APPLIED = 8

/**
 * Gives each club its admitted members, in seats 0 to members - 1, followed by two applicants. For
 * the first club, with 23 members, those are seats 23 and 24.
 */
export function seededMembers(operator: Operator): Member[] {
  const [own] = users(operator)
  const now = operator.now()
  // Counts on across all clubs, so the ids are unique among the seeded rows: 800001 to 800396.
  let id = 800_000
  return seeds.flatMap(({ members }, index) =>
    Array.from({ length: members + 2 }, (_, at): Member => {
      // In the first three clubs the customer takes seat 1. In the club at APPLIED, which has 15
      // members, the customer is the first applicant, in seat 15.
      const isOwn = index < ownRoles.length ? at === 1 : index === APPLIED && at === members
      const hasApplied = at >= members
      // Each club starts seven people further along the list, and the remainder wraps around at
      // its end. Seats follow one another, so nobody is drawn twice for a club unless it has more
      // seats than there are students.
      const student = (index * 7 + at) % students.length
      const { uid, nick_name, avatar_url } = isOwn ? own : students[student]
      // Keeps each club to one leader. Where the customer leads, seat 0 becomes an ordinary
      // member; elsewhere seat 0 leads.
      const leads = ownRoles[index] === 2 ? isOwn : at === 0
      // The role is settled in order: applicants have 0, the customer the role from ownRoles, then
      // the leader, then seat 2 as deputy. Grade is blank in every third seat and number is filled
      // only in every fifth, so lists also show incomplete answers. Earlier seats joined earlier:
      // with 23 members, seat 0 dates from 26 days ago and the last applicant from 2.
      return {
        id: ++id,
        club_id: 301 + index,
        uid,
        user: { nick_name, avatar_url },
        role: hasApplied ? 0 : isOwn ? ownRoles[index] : leads ? 2 : at === 2 ? 1 : 0,
        status: hasApplied ? 0 : 1,
        name: surnames[student % surnames.length] + givenNames[student % givenNames.length],
        phone: `1390000${7100 + student}`,
        grade: at % 3 ? `${2022 + (student % 3)}级${classes[student % classes.length]}` : '',
        number: at % 5 ? '' : `2024${10_000 + student}`,
        joined_at: now - (members - at + 3) * DAY,
      }
    }),
  )
}

export interface Activity {
  id: number
  club_id: number
  name: string
  icon: string
  /**
   * How many people take part. An activity created by a call starts at 1, for its creator.
   */
  count: number
}

/**
 * Flattens the activities first and numbers them afterwards, so ids run on across clubs from 501.
 * Pictures start at turn 2, which neither background of the club uses; a second activity gets turn
 * 0 and a third turn 1. The count spreads between 12 and 171: the seventh activity, index 6, has
 * 12 + 174 % 160 = 26.
 */
export const seededActivities = (): Activity[] =>
  seeds
    .flatMap(({ activities = [], shown }, index) =>
      activities.map((name, at) => ({
        club_id: 301 + index,
        name,
        icon: picture(turned(shown, at + 2)),
      })),
    )
    .map((activity, index) => ({ id: 501 + index, count: 12 + ((index * 29) % 160), ...activity }))
