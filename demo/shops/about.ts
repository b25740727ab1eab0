import type { ShopRecord } from './catalogue'

/** What some shops say of themselves. */
const words: Record<number, string> = {
  1001: '开在老城三十年，牛骨汤每天凌晨四点起锅，卖完就收摊。',
  1101: '茶底现泡，水果现切，糖度可以调到零。',
  1402: '每天三炉，用的是本地石磨面粉，不加防腐剂。',
  1403: '锅具随餐送到家，吃完放门口，我们第二天来收。',
  1501: '活鱼现杀现烤。\n店里有二十张桌子，江景位请提前一天打电话。',
}

/** A shop's papers, its rooms and a few words about it. */
export function aboutOf({ id, name, halted }: ShopRecord) {
  const showsRooms = id % 5 > 0
  return {
    short: words[id] ?? '',
    licences: halted
      ? []
      : ['business', 'food'].map(kind => ({ image: `/papers/${kind}-${name}.png` })),
    facade_urls: showsRooms
      ? ['front', 'hall', 'kitchen'].map(room => `/rooms/${room}-${name}.png`).join(',')
      : '',
  }
}
