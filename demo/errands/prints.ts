/** What a copy costs in yuan: `color` 1 in colour, `page` 1 on both sides of the paper. */
const rows = [
  { l: '黑白单面（每份）', p: '1', color: '0', page: '0' },
  { l: '黑白双面（每份）', p: '1.5', color: '0', page: '1' },
  { l: '彩色单面（每份）', p: '3', color: '1', page: '0' },
  { l: '彩色双面（每份）', p: '5', color: '1', page: '1' },
]

export const prints = rows.map(({ l, p }) => ({ l, p }))

export const priceOfCopy = (color = '0', page = '0') =>
  rows.find(row => row.color === color && row.page === page)?.p
