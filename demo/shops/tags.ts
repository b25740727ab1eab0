/** The kinds of shops by which customers narrow a list. */
const rows = [
  ['美食快餐', 'fast-food'],
  ['粉面粥点', 'noodles'],
  ['奶茶咖啡', 'milk-tea'],
  ['早餐', 'breakfast'],
  ['烧烤夜宵', 'barbecue'],
  ['甜品蛋糕', 'cake'],
  ['水果生鲜', 'fruit'],
  ['超市便利', 'supermarket'],
  ['药店', 'pharmacy'],
  ['鲜花绿植', 'flowers'],
  ['宠物用品', 'pets'],
] as const

/**
 * Taken from the rows themselves, so a misspelt tag in a seed fails to compile.
 */
export type TagName = (typeof rows)[number][0]

/**
 * Ids follow the position, so inserting a row renumbers those after it: 药店, the ninth, has id 9.
 */
export const tags = rows.map(([name, slug], index) => ({
  id: index + 1,
  cate_id: index < 6 ? 1 : 2,
  name,
  icon: `/tags/${slug}.png`,
  status: '0',
  url: '',
}))

export function tagNamed(wanted: TagName) {
  const { id, name } = tags.find(({ name }) => name === wanted)!
  return { id, name }
}
