/** One message of a conversation that was held before: who wrote it, and what. */
export type Line = ['me' | 'shop' | 'rider', string | object]

const voice = (name: string, length: string) => ({ length, url: `/chat/media/${name}.mp3` })
const photo = (path: string, w = 175, h = 175) => ({ url: `/oss${path}`, w, h })

/** A whole lunch, from the order to the empty bowl. */
export const lunch: Line[] = [
  ['me', '你好，刚下的单，备注写了不要香菜'],
  ['shop', '您好，看到了，两份面都不放香菜。'],
  ['me', voice('no-coriander', '00:02')],
  ['shop', '记着呢～'],
  ['me', '牛腩面的汤能分开装吗？'],
  ['shop', '可以，面和汤分开装，免得坨了。'],
  ['me', '卤蛋是两个对吧'],
  ['shop', '对，两个。今天新卤的，颜色特别好。'],
  ['shop', photo('/goods/boiled-egg.png')],
  ['me', '看着就香'],
  ['me', '大概要多久？'],
  ['shop', voice('in-the-pot', '00:03')],
  ['me', '好，不急'],
  ['rider', '您好，我是骑手周小满，已经到店里等餐了。'],
  ['me', '辛苦啦'],
  ['rider', '外面下着小雨，我骑慢一点，餐放在保温箱里，不会凉。'],
  ['me', '安全第一'],
  ['shop', '餐好了，交给骑手了。另外送您一碗红烧牛肉面尝尝。'],
  ['me', '哇，谢谢老板！'],
  ['shop', '老顾客了，应该的。'],
  ['rider', '取到了，现在出发。'],
  ['me', '收到'],
  ['rider', '您那里从东门进还是西门进？地图上两个门挨着。'],
  ['me', '东门，进来左手边第二栋'],
  ['rider', '好的。'],
  ['me', '门禁坏了，直接推就行'],
  ['rider', voice('downstairs', '00:03')],
  ['me', '推左边那扇'],
  ['rider', '进来了。'],
  ['me', '放门口的鞋柜上就好'],
  ['rider', voice('at-the-door', '00:04')],
  ['rider', photo('/goods/beef-noodle-soup.png')],
  ['me', '拿到了，还是烫的'],
  ['rider', '那就好，用餐愉快！'],
  ['me', '给你打赏了一点，雨天注意安全'],
  ['rider', '收到了，谢谢您！'],
  ['shop', '面还合口味吗？'],
  ['me', '牛腩很烂，汤也好喝'],
  ['shop', '谢谢夸奖！下次想吃辣一点，可以提前说。'],
  ['me', '好，下次试试微辣'],
  ['me', '你们周日开门吗？'],
  ['shop', '开的，早上七点到晚上九点。'],
  ['me', '那周日见'],
  ['shop', '周日见！'],
]

interface Talk {
  lines: Line[]
  /** How many of the last messages the customer has not seen yet. */
  unseen?: number
}

/** What was said about past orders, by the order's id. */
export const talks: Record<number, Talk> = {
  870_001: { lines: lunch },
  870_004: {
    lines: [
      ['me', '炸鸡送到时已经凉了，蘸料也没有'],
      ['me', photo('/goods/fried-chicken.png')],
      ['shop', '实在抱歉，蘸料是我们漏放了。'],
      ['shop', '下次来店里，送您一份现炸鸡翅，报手机尾号就行。'],
    ],
    unseen: 2,
  },
  870_008: { lines: [] },
  870_302: {
    lines: [
      ['shop', '披萨刚出炉，已经交给骑手了。'],
      ['rider', '拿到了，平着放的，几分钟就到。'],
    ],
    unseen: 1,
  },
}

/** An errand: the runner shops for the customer. */
export const errand: Line[] = [
  ['rider', '您好，超市的盒装鸡蛋卖完了，散装的可以吗？'],
  ['rider', photo('/goods/eggs.png')],
  ['me', '可以，挑十二个就好'],
  ['rider', '买好了，小票在袋子里。'],
]
