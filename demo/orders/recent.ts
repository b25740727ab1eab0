import type { Seed } from './past'

/** Seconds after payment at which an order is ready, and at which it is on its way. */
const READY = 30
const ON_ITS_WAY = 80

const pizza = { shop: 1009, goods: { 玛格丽特披萨: 1 }, heldAt: ON_ITS_WAY }
const forTwo = { shop: 1002, goods: { 小炒肉双人餐: 1 }, sent: { groupon_good_id: '1' } }

/** Orders of the last hour, by id: each way of being handed over, and each end of a group. */
export const recent: Record<number, Seed> = {
  870_301: {
    shop: 1013,
    goods: { 皮蛋瘦肉粥: 1, 葱油饼: 2 },
    sent: { kind: '1', fetch_type: '1', address: '', position: '' },
    heldAt: READY,
  },
  870_302: { ...pizza, errand: 'called' },
  870_303: { ...pizza, errand: 'called off' },
  870_304: { ...forTwo, group: { people_count: 3, good_quantity: 3 } },
  870_305: {
    ...forTwo,
    group: { people_count: 4, good_quantity: 2 },
    refund: { status: 11, reason: 100, remarks: '拼团未成功，自动退款', asked: 81, decided: 81 },
  },
  870_306: {
    shop: 1001,
    goods: { 重庆小面: 2, 卤蛋: 3 },
    heldAt: READY,
    partRefunds: [
      { title: '卤蛋', quantity: 2, packing: 0, remarks: '卤蛋只剩一个了，抱歉', after: 20 },
    ],
  },
}
