/** What a club or an activity may ask of applicants. */
export const conditions = [
  { key: 'name', label: '姓名' },
  { key: 'phone', label: '联系方式' },
  { key: 'grade', label: '院级班级' },
  { key: 'number', label: '学生编号' },
] as const

export type Condition = (typeof conditions)[number]['key']

/** Activities number the same conditions from "1". */
export const activityCondition = (key: string) =>
  String(conditions.findIndex(condition => condition.key === key) + 1)
