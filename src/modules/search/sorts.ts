/** Goods at a special price are ordered by that price. The server runs this script, not the app. */
const byPrice = {
  'scripts[0][type]': 'number',
  'scripts[0][script]': 'doc.dump_money.value > 0 ? doc.dump_money.value : doc.price.value',
}

/** The sort orders of found goods. */
export const goodsSorts = [
  { title: '离我最近', query: { _sort_by: 'status asc,_geo_distance asc' } },
  { title: '价格排序', query: { _sort_by: 'status asc,_script asc', ...byPrice } },
  { title: '销量优先', query: { _sort_by: 'status asc,monthly_sales desc' } },
  { title: '打折优先', query: { _sort_by: 'status asc,is_dump desc' } },
]
