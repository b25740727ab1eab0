/*
 * Serves the app's search: words to suggest, and a page of the goods found under a title.
 */
import { page, type Endpoints } from '../protocol/call'
import { findGoods } from './goods'

/**
 * The search test expects goods for every word here.
 */
const popular = ['奶茶', '牛肉面', '小龙虾', '麻辣烫', '炸鸡', '西瓜', '生日蛋糕', '臭豆腐', '抽纸']

export default {
  '/home/getHotKeywords': ({ fields }) =>
    popular.slice(0, Number(fields.limit) || 10).map(value => ({ value })),

  '/home/searchGoods': call => page(findGoods(call), call),
} satisfies Endpoints
