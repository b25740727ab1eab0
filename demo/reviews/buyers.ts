import { dice } from '../pictures/svg'
import { records, type Operator } from '../protocol/operator'
import type { ShopRecord } from '../shops/catalogue'

/** A review as a shop's list shows it. */
export interface ListedReview {
  uid: number
  username: string
  avatar: string
  anonymous: number
  match_score: number
  service_score: number
  created_at: number
  good_number: number
  comment: string
  images: string[]
  comment_reply: string
  only_self: number
}

const DAY = 86_400
/** Only the reviews of so many days are listed. */
export const LISTED = 30 * DAY
/** One buyer in so many leaves a review. */
const BUYERS = 30

const people =
  '晚风 小鱼干 阿May 不吃香菜 老周 Lily 西瓜头 陈小碗 云澜土著 加班到十点 豆豆妈 奶茶续命 江边慢跑 小满 阿哲 团子 木木三 一口一个 橙子汽水 雨天不出门 Sunny 阿布 梨花带雨 七楼的猫'.split(
    ' ',
  )

/** What buyers say of a meal, by their score. "g" stands for what they had. */
const ofMeals: Record<number, string[]> = {
  5: [
    '「g」还是那个味道，回购好多次了。',
    '「g」分量很足，一个人吃撑了。',
    '老顾客了，「g」每次必点！',
    '包装很严实，一点没洒。下次还来。',
    '同事推荐的，「g」果然没让人失望。',
    '比预计的早到了十分钟，骑手小哥也很客气。',
    '',
  ],
  4: ['「g」不错，就是送得稍微慢了点。', '味道可以，「g」要是再多给点就更好了。'],
  3: ['中规中矩，「g」没有图片上好看。'],
  1: ['等了一个多小时，「g」已经凉了。', '「g」少送了一份，打电话半天没人接。'],
}

const ofGoods: Record<number, string[]> = {
  5: [
    '「g」质量很好，和描述一样。',
    '打包很仔细，「g」完好无损。',
    '半小时就送到了，比自己跑一趟省事。',
    '「g」比楼下便宜，以后就在这家买了。',
    '',
  ],
  4: ['东西都对，就是包装简单了点。', '「g」不错，选择再多些就好了。'],
  3: ['「g」一般，应急可以。'],
  1: ['「g」发错了规格，换货等了一天。'],
}

const MEALS = ['美食快餐', '粉面粥点', '奶茶咖啡', '早餐', '烧烤夜宵', '甜品蛋糕']

const answers: Record<number, string[]> = {
  5: ['谢谢您的喜欢，欢迎常来！', '', '', ''],
  4: ['收到，我们会继续改进。', ''],
  3: ['感谢反馈，下次一定让您满意。'],
  1: ['非常抱歉给您带来不好的体验，差的部分已为您退款。'],
}

/** Nine in ten buyers are content. */
const scores = [5, 5, 5, 5, 5, 5, 5, 5, 5, 5, 5, 5, 5, 5, 5, 4, 4, 4, 3, 1]

function written({ id, monthly_sales, goods, tags }: ShopRecord, now: number): ListedReview[] {
  const { roll, between, pick } = dice(`reviews of ${id}`)
  const count = Math.round(monthly_sales / BUYERS)
  const words = tags.some(({ name }) => MEALS.includes(name)) ? ofMeals : ofGoods
  return Array.from({ length: count }, (_, index) => {
    const match_score = pick(scores)
    const had = Array.from({ length: between(1, 3) }, () => pick(goods))
    const name = pick(people)
    return {
      uid: 90_000 + people.indexOf(name),
      username: name,
      avatar: `/avatars/${name}.png`,
      anonymous: roll() < 0.2 ? 1 : 0,
      match_score,
      service_score: Math.min(5, match_score + between(0, 1)),
      created_at: Math.round(now - ((index + roll()) * LISTED) / count),
      good_number: had.length,
      comment: pick(words[match_score]).replace('g', had[0].title),
      images: roll() < 0.3 ? [...new Set(had.map(({ image }) => image))] : [],
      comment_reply: pick(answers[match_score]),
      only_self: 0,
    }
  })
}

const kept = records('buyersReviews', () => new Map<number, ListedReview[]>())

/** The reviews of a shop's other buyers, who have no account in the demo. */
export function buyersReviews(operator: Operator, shop: ShopRecord) {
  const reviews = kept(operator).get(shop.id) ?? written(shop, operator.now())
  kept(operator).set(shop.id, reviews)
  return reviews
}
