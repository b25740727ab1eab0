/*
 * Builds the demo's fixed cast of runners, and from it the shorter couriers that stand for them
 * elsewhere. Small helpers fill in what the entries share: `at` turns metres into a written
 * position, `profile` supplies blanks and `working` the state of someone on duty. The list is
 * built while the module loads, so these helpers have to be declared above it. The records module
 * clones the list before it filters and sorts runners, and the routes pass the fields on to the
 * app. Couriers are worked out once from the list itself, so they don't follow changes made to a
 * clone.
 */
import { writePosition } from '../maps/position'
import { toPosition } from '../maps/streets'

/** What runners tell about themselves. */
interface Profile {
  /**
   * Becomes the courier's name. An empty string counts as given there, because only a missing
   * profile falls back to `nick_name`.
   */
  realname: string
  /** Their photo. */
  field1: string
  /**
   * Free text, from no tags at all to the seven of uid 30_021.
   */
  rider_service_tags: string[]
  /**
   * The fee is text and may have a fraction, as in '12.5'. Convert it before calculating with it.
   */
  skills: { name: string; fee: string }[]
  /**
   * Empty if the runner has chosen none.
   */
  background_image: string
  /** 0 not given, 1 male, 2 female. */
  gender: 0 | 1 | 2
  /**
   * An empty string, not 0, means that the age isn't given. Test for it before doing sums.
   */
  age: number | ''
  personal_sign: string
  /**
   * The entry of uid 30_007 holds a backslash followed by an n, and an HTML entity, as plain
   * characters. Nothing here turns them into a line break or a space.
   */
  bio: string
  photos: string[]
  /**
   * This flag and the next two are 1 unless the entry says otherwise. The routes send the figures
   * of `summary` whatever the flags say, and the flags travel beside them in the profile.
   */
  open_rider_service_complete_order: 0 | 1
  open_rider_service_evaluate_rate: 0 | 1
  open_rider_service_avg_hour: 0 | 1
}

/**
 * One runner as the demo stores them. `is_work` and `is_online` are independent, and the list
 * below has all four combinations, so a filter has to look at both.
 */
export interface Runner {
  /**
   * Must be unique, since a runner is looked up by it, and above 30_000, since the routes subtract
   * that to get the rider's `id`: 30_007 becomes 7. Couriers derive their phone number from the
   * last three digits, so two uids that are 1000 apart would share one.
   */
  uid: number
  nick_name: string
  /**
   * Compared as text with the field of the call, so 1 matches '1'.
   */
  is_work: 0 | 1
  /**
   * Only looked at when the call asks for `is_online` '1'. With any other value, runners who are
   * offline are listed too.
   */
  is_online: boolean
  /** Empty while the phone hasn't told it yet. */
  position: string
  /** Null until the runner has filled it in. */
  profile: Profile | null
  /** Likes from before the demo began. */
  likes: number
  /**
   * Sent to the app as `order_count`.
   */
  done: number
  /**
   * A percentage from 0 to 100, sent as `good_rate`. A runner without orders has 0 here.
   */
  rate: number
  /**
   * Sent as `online_time`.
   */
  minutes: number
}

/** Metres east and north of the city's middle. */
const at = (u: number, v: number) => writePosition(toPosition(u, v))

const skill = (name: string, fee: string) => ({ name, fee })

/**
 * Completes a profile from the few fields an entry gives. The given fields are spread last, so
 * they win over the blanks, and even an explicit `undefined` would replace one. The blank arrays
 * are created on each call, so no two runners share a list.
 */
const profile = (given: Partial<Profile>): Profile => ({
  realname: '',
  field1: '',
  rider_service_tags: [],
  skills: [],
  background_image: '',
  gender: 0,
  age: '',
  personal_sign: '',
  bio: '',
  photos: [],
  open_rider_service_complete_order: 1,
  open_rider_service_evaluate_rate: 1,
  open_rider_service_avg_hour: 1,
  ...given,
})

/**
 * `as const` keeps `is_work` as the literal 1. As a plain number it wouldn't fit the `0 | 1` of a
 * runner.
 */
const working = { is_work: 1, is_online: true } as const

/**
 * Entries have to stay plain data, because `structuredClone` fails on functions. Several are edge
 * cases: 30_026 has neither position nor profile, 30_024 sets all three flags to 0, 30_021 has
 * long texts, and 30_038 gives a profile without tags, skills or photos.
 */
export const people: Runner[] = [
  {
    ...working,
    uid: 30_007,
    nick_name: '小满哥',
    position: at(230, 260),
    profile: profile({
      realname: '周小满',
      field1: '/runners/man-1.png',
      rider_service_tags: ['准时', '带保温箱', '熟悉老城'],
      skills: [skill('代排队', '8'), skill('代取药', '5'), skill('搬重物', '12.5')],
      background_image: '/rides/wide-dusk.png',
      gender: 1,
      age: 29,
      personal_sign: '汤不洒，饭不凉，路上慢一点也不迟到。',
      bio: '老城土生土长，跑了六年单。\\n哪条巷子能穿、哪个小区走东门，我都记在心里。\\n下雨天也放心交给我&nbsp;:)',
      photos: ['/rides/rain.png', '/rides/dusk.png', '/rides/team.png', '/rides/medal.png'],
    }),
    likes: 1286,
    done: 12_873,
    rate: 99,
    minutes: 486,
  },
  {
    ...working,
    uid: 30_012,
    nick_name: '立夏',
    position: at(-420, 90),
    profile: profile({
      realname: '何立夏',
      field1: '/runners/woman-1.png',
      rider_service_tags: ['细心', '会挑水果', '生鲜不压箱'],
      skills: [skill('代买菜', '4'), skill('宠物接送', '15')],
      gender: 2,
      age: 26,
      personal_sign: '你说要熟一点的，我就挑熟一点的。',
      bio: '以前在水果店上班，西瓜拍一拍就知道甜不甜。',
      photos: ['/rides/market.png', '/rides/dog.png'],
    }),
    likes: 864,
    done: 6204,
    rate: 100,
    minutes: 392,
  },
  {
    ...working,
    uid: 30_015,
    nick_name: '大暑',
    position: at(640, -380),
    profile: profile({
      realname: '方大暑',
      field1: '/runners/man-2.png',
      rider_service_tags: ['力气大', '三轮车'],
      skills: [skill('小件搬家', '30'), skill('上楼', '6')],
      gender: 1,
      age: 34,
      personal_sign: '大件小件，一趟搞定。',
    }),
    likes: 312,
    done: 3310,
    rate: 97,
    minutes: 505,
  },
  {
    ...working,
    uid: 30_018,
    nick_name: '跑得快的橙子',
    position: at(-860, 620),
    profile: profile({
      realname: '陈橙',
      field1: '/runners/woman-2.png',
      rider_service_tags: ['普通话标准', '爱笑'],
      gender: 2,
      photos: ['/rides/park.png', '/rides/night.png', '/rides/flowers.png'],
      open_rider_service_avg_hour: 0,
    }),
    likes: 97,
    done: 845,
    rate: 98,
    minutes: 214,
  },
  {
    ...working,
    uid: 30_021,
    nick_name: '欧阳师傅',
    position: at(1180, 420),
    profile: profile({
      realname: '欧阳长风（云澜大学城南区夜间专送）',
      field1: '/runners/man-3.png',
      rider_service_tags: [
        '夜猫子',
        '熟悉大学城',
        '会修自行车',
        '带雨披',
        '不抽烟',
        '电动车双电池',
        '会手语',
      ],
      skills: [
        skill('夜间代买药', '10'),
        skill('代打印', '3'),
        skill('占座', '5'),
        skill('修车补胎', '20'),
        skill('代取快递（五件以内）', '6.5'),
      ],
      background_image: '/rides/wide-night.png',
      gender: 1,
      age: 41,
      personal_sign: '晚上十点以后，大学城南区的宵夜、药品和钥匙，基本都是我送的。',
      bio: '白天休息，晚上出车。',
      photos: ['/rides/night.png'],
    }),
    likes: 10_432,
    done: 103_266,
    rate: 99,
    minutes: 612,
  },
  {
    ...working,
    uid: 30_024,
    nick_name: '小邓',
    position: at(-1500, -640),
    profile: profile({
      realname: '邓远',
      field1: '/runners/man-4.png',
      rider_service_tags: ['新人'],
      gender: 1,
      age: 20,
      open_rider_service_complete_order: 0,
      open_rider_service_evaluate_rate: 0,
      open_rider_service_avg_hour: 0,
    }),
    likes: 3,
    done: 11,
    rate: 100,
    minutes: 96,
  },
  {
    ...working,
    uid: 30_026,
    nick_name: '风里来雨里去',
    position: '',
    profile: null,
    likes: 0,
    done: 0,
    rate: 0,
    minutes: 5,
  },
  {
    ...working,
    uid: 30_029,
    nick_name: '米市口老秦',
    position: at(380, -980),
    profile: profile({
      realname: '秦守正',
      field1: '/runners/man-5.png',
      rider_service_tags: ['老街坊', '手脚勤快'],
      skills: [skill('陪同就医', '25'), skill('代交水电费', '3')],
      gender: 1,
      age: 52,
      personal_sign: '答应了的事，就要办好。',
      bio: '米市口住了三十年，老人家的事我多跑几趟，不加钱。',
      photos: ['/rides/medal.png', '/rides/park.png'],
    }),
    likes: 2045,
    done: 28_410,
    rate: 100,
    minutes: 430,
  },
  {
    uid: 30_031,
    nick_name: '苏苏',
    is_work: 1,
    is_online: false,
    position: at(2100, 1500),
    profile: profile({
      realname: '苏晚晴',
      field1: '/runners/woman-3.png',
      rider_service_tags: ['鲜花蛋糕专送'],
      skills: [skill('鲜花代送', '9')],
      gender: 2,
      age: 24,
      personal_sign: '蛋糕放平，花朝上。',
      photos: ['/rides/flowers.png'],
    }),
    likes: 540,
    done: 2270,
    rate: 99,
    minutes: 188,
  },
  {
    uid: 30_033,
    nick_name: '大鹏',
    is_work: 0,
    is_online: true,
    position: at(-180, -260),
    profile: profile({
      realname: '赵鹏',
      field1: '/runners/man-6.png',
      rider_service_tags: ['准时', '路线熟'],
      skills: [skill('代排队', '6')],
      gender: 1,
      age: 31,
      personal_sign: '吃个午饭，马上回来。',
    }),
    likes: 231,
    done: 4120,
    rate: 96,
    minutes: 351,
  },
  {
    uid: 30_036,
    nick_name: '叶子',
    is_work: 0,
    is_online: true,
    position: at(860, 900),
    profile: profile({
      realname: '叶知秋',
      field1: '/runners/woman-4.png',
      rider_service_tags: ['懂宠物', '细心'],
      skills: [skill('上门喂猫', '18')],
      gender: 2,
      age: 28,
      photos: ['/rides/dog.png', '/rides/park.png'],
    }),
    likes: 702,
    done: 1980,
    rate: 99,
    minutes: 240,
  },
  {
    uid: 30_038,
    nick_name: '北山阿勇',
    is_work: 0,
    is_online: false,
    position: at(-2300, 2100),
    profile: profile({ realname: '吴勇', field1: '/runners/man-7.png', gender: 1, age: 37 }),
    likes: 58,
    done: 1406,
    rate: 95,
    minutes: 320,
  },
]

/** Who brings something, as an order or a chat shows them. */
export const courier = (uid: number, realname: string, avatar_url: string) => ({
  uid,
  realname,
  nick_name: realname,
  avatar_url,
  mobile: `1390000${7000 + (uid % 1000)}`,
})

/**
 * Same order as `people`. Inside the callback `profile` is the runner's own, not the helper above.
 * For 30_007 the phone number ends in 7000 + 7, giving 13900007007. For 30_026, whose profile is
 * null, the nickname and the guest picture step in.
 */
export const couriers = people.map(({ uid, nick_name, profile }) =>
  courier(uid, profile?.realname ?? nick_name, profile?.field1 ?? '/avatars/guest.png'),
)
