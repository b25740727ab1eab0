/** Something to choose, with what it adds to the price in yuan. */
type Option = string | [name: string, more: number, label?: string]

/** Why an item of a set meal can't be had. */
const GONE = { offShelf: 1, soldOut: 2 }
/**
 * The seeds use these names, and mealOf turns them into the numbers in GONE. A new reason needs a
 * number other than 0, since 0 is the status of an item that can be had.
 */
type Gone = keyof typeof GONE

interface TasteSeed {
  name?: string
  /** At least one option must be chosen. */
  needed?: boolean
  /** How many options may be chosen; one by default. */
  most?: number
  options: Option[]
}

interface ChoiceSeed {
  specs?: Option[]
  tastes?: TasteSeed[]
}

export interface MealSeed {
  with: [title: string, slug: string, quantity: number, gone?: Gone][]
  choose: {
    name: string
    count: number
    options: [title: string, slug: string, more: number, gone?: Gone][]
  }[]
}

const sweetness: TasteSeed = {
  name: '甜度',
  needed: true,
  options: ['正常糖', '七分糖', '五分糖', '三分糖', '不另加糖'],
}
const coldness: TasteSeed = {
  name: '温度',
  needed: true,
  options: ['正常冰', '少冰', '去冰', '热'],
}

/**
 * Checking with satisfies keeps the literal keys, so ChoiceName is a union of them. Annotating the
 * constant as a Record with string keys would widen ChoiceName to string and let a misspelt name
 * through.
 */
const choices = {
  noodles: {
    specs: ['标准份', ['大份加面', 4]],
    tastes: [
      { name: '辣度', needed: true, options: ['不辣', '微辣', '中辣', '特辣'] },
      {
        name: '加料',
        most: 3,
        options: [
          ['卤蛋', 2.5],
          ['加牛肉', 8],
          ['青菜', 1.5],
          ['酸豆角', 1],
        ],
      },
    ],
  },
  rice: { tastes: [{ name: '口味', options: ['正常辣', '少辣', '不要辣', '不要葱'] }] },
  milkTea: {
    specs: ['中杯', ['大杯', 3]],
    tastes: [
      sweetness,
      coldness,
      {
        name: '小料',
        most: 2,
        options: [
          ['珍珠', 1],
          ['椰果', 1],
          ['芋圆', 2],
          ['奶盖', 3.5],
        ],
      },
    ],
  },
  fruitTea: { specs: ['中杯', ['大杯', 3]], tastes: [sweetness, coldness] },
  coffee: { specs: ['中杯', ['大杯', 4]], tastes: [coldness] },
  braised: { tastes: [{ options: ['五香', '甜辣', '麻辣'] }] },
  dips: {
    specs: ['一人份', ['双人份', 4, '划算'], ['家庭装', 11]],
    tastes: [
      {
        name: '酱底',
        needed: true,
        most: 2,
        options: [['芝麻酱', 0, '招牌'], '香油蒜泥', '海鲜汁'],
      },
      { name: '配料', most: 4, options: ['葱花', '香菜', '韭菜花', ['现炸辣椒油', 1]] },
    ],
  },
  pizza: { specs: ['9寸', ['12寸', 22]] },
} satisfies Record<string, ChoiceSeed>

export type ChoiceName = keyof typeof choices

/** Each kind of id has its own first digit, because the app joins ids of all kinds into one key. */
const idUnder = (kind: number, owner: number, index: number) =>
  Number(`${kind}${owner}${String(index + 1).padStart(2, '0')}`)

const named = (option: Option) =>
  typeof option === 'string'
    ? { name: option, price: '0' }
    : { name: option[0], price: String(option[1]), label: option[2] }

/**
 * Without a name the seed is an empty object, so a plain good gets an empty list of specs and two
 * empty objects.
 */
export function choicesOf(good: number, name?: ChoiceName) {
  const { specs = [], tastes = [] }: ChoiceSeed = name ? choices[name] : {}
  const groups = tastes.map((taste, index) => {
    const group_id = idUnder(4, good, index)
    // Each group has 20 numbers for its options: for good 57, row 2 of group 1 gives index 22 and
    // so the id 35723. A 21st option would run into the ids of the next group.
    const options = taste.options.map((option, row) => ({
      id: idUnder(3, good, index * 20 + row),
      group_id,
      ...named(option),
    }))
    // A group without most is sent with is_mul 0 and taste_limit 0, so is_mul tells of the single
    // choice, not a limit of 1. With most 2, as for 酱底, they are 1 and 2.
    const group = {
      name: taste.name ?? '',
      is_mul: taste.most ? 1 : 0,
      is_require: taste.needed ? 1 : 0,
      taste_limit: taste.most ?? 0,
    }
    return { group_id, options, group }
  })
  // Both objects are keyed by group_id, so a group's options and its rules are found under the
  // same key.
  return {
    specs: specs.map((spec, index) => ({ id: idUnder(2, good, index), ...named(spec) })),
    tastes: Object.fromEntries(groups.map(({ group_id, options }) => [group_id, options])),
    taste_groups: Object.fromEntries(groups.map(({ group_id, group }) => [group_id, group])),
  }
}

/** A set meal as the app gets it: the fixed items first, then each group to choose from. */
export function mealOf(good: number, meal: MealSeed) {
  const fixed = meal.with.map(([title, slug, quantity, gone]) => ({
    title,
    slug,
    quantity,
    more: 0,
    gone,
  }))
  const free = meal.choose.map(({ options, ...group }) => ({
    ...group,
    items: options.map(([title, slug, more, gone]) => ({ title, slug, quantity: 1, more, gone })),
  }))
  // The place in this list decides the type: only index 0 is FIX, so the fixed items must stay in
  // front, even when there are none.
  return [{ name: '套餐包含', count: 0, items: fixed }, ...free].map(
    ({ name, count, items }, at) => ({
      id: idUnder(5, good, at),
      type: at ? 'FREEDOM' : 'FIX',
      name,
      freedom_count: count,
      group_items: items.map(({ title, slug, quantity, more, gone }, row) => {
        // Items are numbered by place, not by dish, so the same slug in two groups gets two ids.
        // For good 57, the first item of the first free group has index 20 and so the id 65721.
        const id = idUnder(6, good, at * 20 + row)
        return {
          id,
          good_id: id,
          good: {
            id,
            title,
            image: `/goods/${slug}.png`,
            unit: '份',
            status: gone ? GONE[gone] : 0,
          },
          quantity,
          add_price: String(more),
        }
      }),
    }),
  )
}
