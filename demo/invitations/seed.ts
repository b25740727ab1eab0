/** What a newcomer brings to whoever invited them, in thousandths of a point. */
export const REWARD = 5_000

/** So many newcomers a day are rewarded. */
export const REWARDED_A_DAY = 3

/** Whom the seeded customer has brought along, the newest first. */
export const invitedBefore: { name: string; daysAgo: number; reward: number }[] = [
  { name: '小北', daysAgo: 2, reward: REWARD },
  { name: '爱喝冬瓜茶的阿柚', daysAgo: 5, reward: REWARD },
  { name: '陈大川', daysAgo: 11, reward: REWARD },
  { name: '一只在云澜老城晒太阳的橘猫', daysAgo: 15, reward: 0 },
  { name: 'Vivian', daysAgo: 15, reward: REWARD },
  { name: '老周修表', daysAgo: 15, reward: REWARD },
  { name: '糖炒栗子', daysAgo: 15, reward: REWARD },
  { name: '阿宁', daysAgo: 24, reward: REWARD },
  { name: '南桥跑步的人', daysAgo: 30, reward: REWARD },
  { name: '林小树', daysAgo: 37, reward: REWARD },
  { name: '半糖去冰', daysAgo: 42, reward: REWARD },
  { name: '周末去爬山', daysAgo: 49, reward: REWARD },
  { name: '外婆家的小厨房', daysAgo: 55, reward: REWARD },
]
