/** Activities are shown with this content until the server describes them. */
export const sampleActivity = {
  title: '新生VS老生，篮球友谊赛！',
  state: '火热报名中',
  created_at: '2024.10.01 14:13:24',
  publisher: { name: '篮球社', note: '每周三、周五晚上，东操场见' },
  intro:
    '一年一度的新老生友谊赛又来了！不管你是校队主力还是刚学会运球，都可以来。现场有饮料和小礼物，输了的一方请喝奶茶。',
  deadline: '2024.10.08 18:00',
  begin: '2024.10.10 15:00',
  end: '2024.10.10 17:30',
  club: '篮球社',
  tags: ['篮球', '友谊赛', '新生', '运动', '校园'],
  pictures: 9,
  count: '999+',
}

/**
 * Ten entries that differ only in their id. The index starts at 0, so adding 1 gives the ids 1 to
 * 10, which are unique and never zero.
 */
export const sampleMembers = Array.from({ length: 10 }, (_, index) => ({
  id: index + 1,
  name: '小篮球',
  note: '热爱运动的大一新生',
  joined_at: '2024.10.1 12:00:00',
}))
