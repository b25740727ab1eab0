/*
 * Takes goods from the shop-proxy and goods-proxy pages through the cart bar to the errand form,
 * mostly reading the bar's text on the way. The cart for errands is stored under
 * `shoppingCartProxy`, apart from the takeaway cart under `shoppingCart`, and the tests look into
 * both. The helpers share `app` and read it when they are called, so a test must assign it first,
 * by `open` or directly. Prices, shop states and replies are bent through the operator's controls
 * before or during a visit.
 */
import { expect, it } from 'vitest'
import { errands } from '../demo/errands/records'
import { onAnyServer } from './any-server'
import { openApp, openScreen, openStarted, type App, type Visit } from './app'

let app: App

/**
 * `more` is appended as it stands, so it has to begin with `&`. The tests compare these strings
 * with `app.route` exactly, so the order of the parameters counts.
 */
const shop = (id = 1207, more = '') => `/pages/shop/shop-proxy?shop_id=${id}&type_id=12${more}`
const goods = (id: number, more = '') => `/pages/shop/goods-proxy?good_id=${id}&type_id=12${more}`
const form = '/pages/rider/form?id=12&shop_id=1207'

/**
 * `signedIn` comes before the spread, so a visit may still override it.
 */
const open = async (route: string, visit: Visit = {}) =>
  (app = await openScreen(route, { signedIn: true, ...visit }))
/**
 * `hasText` matches parts of a text, so one title can find several cards; a step that needs a
 * single one must then narrow it down with `first()`.
 */
const card = (title: string) => app.top('.goods-card').filter({ hasText: title })
const plus = (title: string) => card(title).getByLabel('增加').click()
const bar = () => app.shown('.top .cart-bar')
const settle = () => app.top('.cart-bar .go').click()

/**
 * The picker stays open after adding and is closed by hand. Waiting until it is detached keeps the
 * next click from landing on it.
 */
async function choose(option: string) {
  await app.press(option)
  await app.press('加入购物车')
  await app.page.getByLabel('关闭').locator('visible=true').last().click()
  await app.top('.picker').waitFor({ state: 'detached' })
}

async function search(word: string) {
  await app.top('input').fill(word)
  await app.top('input').press('Enter')
}

onAnyServer('hands what was chosen in a shop, its goods and its search to the errand', async () => {
  app = await openStarted({ signedIn: true })
  // A left-over cart for the same shop, with a numeric id and a string where the goods belong. At
  // the end there must be one cart, with the id as a string and the goods as an object, so this
  // entry may neither break the page nor stay beside the new one.
  await app.store({ shoppingCartProxy: [{ id: 1207, cPrice: '5.00', goodslist: 'x' }] })
  await app.go(shop())
  await plus('臭豆腐')
  await bar().toContain('¥11.00跑腿费另算差9起送')
  // The cart is still short of the minimum here, so this click must not leave the shop: the next
  // step needs its cards.
  await settle()
  await card('铁板鱿鱼').getByText('选规格').click()
  await choose('甜辣')

  // The third of the goods is added on its own page: 10 + 15 + 9.9 and 1 for packing make 35.90.
  // Back in the shop, its card has to show the new count.
  await card('蒜蓉烤生蚝').locator('h3').click()
  await app.top('.cards').getByText('加入购物车').click()
  await bar().toContain('¥35.90')
  await app.page.goBack()
  await expect.poll(() => card('蒜蓉烤生蚝').locator('output').innerText()).toBe('1')

  await app.top('.shop-tabs .search').click()
  await search('玉米')
  await plus('烤玉米')
  // 10, 15, 9.9 and 6, and 1 for packing.
  await bar().toContain('¥41.90跑腿费另算去结算')
  await settle()
  await expect.poll(app.route).toBe(form)

  const [cart, ...others] = await app.stored('shoppingCartProxy')
  expect([others, await app.stored('shoppingCart')]).toEqual([[], ''])
  expect(cart).toMatchObject({ id: '1207', name: '长桥夜市（跑腿代购）', phone: '0990861207' })
  expect([cart.address, cart.coordinate]).toEqual([expect.any(String), expect.stringMatching(/,/)])
  // The order is not that of adding. JavaScript lists integer-like keys first, in ascending order,
  // and other keys as they were inserted; goods at a special price have keys such as
  // `18060001_dump`. So the corn, added last, comes second.
  expect(Object.values(cart.goodslist)).toMatchObject([
    { title: '臭豆腐', count: 1, dump: 0 },
    { title: '烤玉米', count: 1, dump: 0 },
    { title: '铁板鱿鱼', count: 1, tastes: expect.anything() },
    { title: '蒜蓉烤生蚝', count: 1, dump: 1 },
  ])

  await app.page.goBack()
  await expect.poll(app.route).toBe(shop())
  await bar().toContain('¥41.90')
})

it('orders a set meal as an errand, and leaves what a takeaway from the shop holds', async () => {
  // Fills the takeaway cart first, from the same shop, so that the two carts share a shop id and
  // could be mixed up.
  await open('/pages/shop/shop?shop_id=1701&cate_id=170103')
  await plus('阳春面')
  await bar().toContain('¥10.00配送费另算')
  await app.go(shop(1701, '&cate_id=170103'))
  await card('工作日单人套餐').getByText('选套餐').click()
  await choose('红烧牛腩')
  await bar().toContain('¥35.00跑腿费另算')
  await settle()
  await app.sees('小计¥35.00')
  await app.press('提交订单')
  await app.confirm('确定要提交订单吗？')
  await expect.poll(() => app.stored('shoppingCartProxy')).toEqual([])
  // The goods travel as JSON inside one form field. They are split off here so that the other
  // fields can be matched as they are.
  const [{ 'fields[goods]': ordered, ...errand }] = await app.asked('/run/create')
  expect(errand).toMatchObject({ 'fields[shop_id]': '1701', price: '35.00' })
  expect(JSON.parse(String(ordered))).toMatchObject([{ quantity: 1, groups: [{ quantity: 1 }] }])
  expect(await app.stored('shoppingCart')).toMatchObject([{ id: '1701', cPrice: '10.00' }])

  await app.go(`/pages/rider/order/view?id=${errands(app.operator)[0].id}`)
  await app.sees('红烧牛腩(¥6) ×1')
})

it('keeps for the next errand what was still on its way into the cart', async () => {
  await open(shop(1806))
  await plus('向日葵')
  await settle()
  await app.sees('小计¥9.00')
  await app.go(shop(1806))
  // With this reply held, the second bouquet is still being added while the order for the first is
  // filed.
  const release = await app.hold('/home/getGoodDump')
  await plus('当日鲜花束')
  await app.page.goBack()
  await app.press('提交订单')
  await app.confirm('确定要提交订单吗？')
  await expect.poll(() => app.asked('/run/create')).toHaveLength(1)
  // The cart has to be seen empty before the release; otherwise the test could not tell goods that
  // arrive after the clearing from goods that outlived it.
  await expect.poll(() => app.stored('shoppingCartProxy')).toEqual([])
  release()
  // The cart is missing until the reply is handled, hence the `?.`. `toEqual` is exact, so the
  // sunflower that was already ordered must not come back.
  await expect
    .poll(async () => (await app.stored('shoppingCartProxy'))[0]?.goodslist)
    .toEqual({ '18060001_dump': expect.objectContaining({ count: 1 }) })
})

it('lists no packing that costs nothing', async () => {
  // Without the fee two portions cost 2 × 10 = 20.00. The sums are compared as a whole, so a row
  // for packing at ¥0 would fail the test.
  await open(shop(), { control: { set: { 'shops.1207.packfee': '0' } } })
  await plus('臭豆腐')
  await bar().toContain('¥10.00')
  await plus('臭豆腐')
  await bar().toContain('¥20.00')
  await settle()
  await app.shown('.top .proxy-shop .sums').toBe('商品费¥20.00,小计¥20.00')
})

it('shows a deal’s price, but sells the goods at their own', async () => {
  await open(shop(1701))
  await card('鲜肉小馄饨').getByText('选规格').click()
  await expect.poll(app.route).toBe(goods(17010003))
  await app.shown('.top .prices').toBe('¥9.9¥16/份')
  await app.top('.cards').getByText('选规格').click()
  await choose('少辣')
  // The sum goes with the goods' own price of 16, not with the deal's 9.9, and the page must not
  // even ask for open group purchases.
  await bar().toContain('¥17.00')
  expect(await app.asked('/groupon/openList')).toEqual([])
})

it('sells from a resting shop, except in its search, and not from a deleted one', async () => {
  await open(shop(), { control: { set: { 'shops.1207.halted': 2 } } })
  await plus('糖葫芦')
  await bar().toContain('¥9.00')
  await app.top('.shop-tabs .search').click()
  await search('')
  // `count()` doesn't wait, so without this line the check for no plus buttons would also pass
  // before any result is there.
  await card('糖葫芦').waitFor()
  expect(await app.top('.plus').count()).toBe(0)

  await app.page.goBack()
  // Takes out the one that was added, so the cart is empty when the shop turns out to be deleted.
  // The reload then fetches the shop's new state.
  await card('糖葫芦').getByLabel('减少').click()
  await app.control({ set: { 'shops.1207.halted': 5 } })
  await app.page.reload()
  await bar().toContain('店铺已删除')
  expect(await card('糖葫芦').getByRole('button').count()).toBe(0)
  await settle()
  await expect.poll(app.route).toBe('/pages/rider/proxy-shop-list?type_id=12')
})

it('tells only what its goods cost, and how to pay less for them', async () => {
  const set = { 'shops.1501.extra.shop_base_config.is_popup_discount_info': 2 }
  await open(shop(1501), { control: { set } })
  await app.top('.shop-detail-header').click()
  await app.shown('.top .offers').toBe('折折扣商品5.8折起')
  await app.shown('.top .shop-tabs').toBe('点餐商家搜索')
  // The absence checked below means something only once cards are there. The title is found on
  // more than one element, and `waitFor` accepts just one, hence `first()`.
  await card('炉火招牌烤鱼').first().waitFor()
  await app.shown('.top .shop-detail-header .tags').toBe('5.8折起')
  expect(await app.top('.savings, .goods-card .sales, .goods-card .note').count()).toBe(0)
})

it('says that a shop’s record is empty, and can ask again', async () => {
  // An empty list stands where the shop's record should be. It is forced without `times`, and the
  // retry already gets the real record.
  const force = { path: '/customer2/getShopDetail', reply: { status: 1, msg: '', data: [] } }
  await open(shop(), { control: { force } })
  await app.sees('店铺信息返回空')
  await app.press('重试')
  await plus('臭豆腐')
  await bar().toContain('¥11.00')
})

it('opens from a shared link on a new phone, and adds once the customer has signed in', async () => {
  // Starts at the address itself and signed out, unlike `open`. The attempt before the login must
  // not be made up for later: after the second press the sum is ¥11.00, one portion and its
  // packing.
  app = await openApp('/#' + goods(12070001, '&is_share=true&zone_id=101'))
  await app.press('加入购物车')
  await app.confirm('当前未登录', '登录')
  await app.logIn()
  await app.press('加入购物车')
  await bar().toContain('¥11.00')
  await app.press('进店选购')
  await expect.poll(() => card('臭豆腐').locator('output').innerText()).toBe('1')
})

// The first column only fills the `%s` of the title, which is why the test ignores it.
it.each([
  ['no shop', '/pages/shop/shop-proxy', '商铺ID不能为空'],
  ['an unknown shop', shop(9), '店铺不存在'],
  ['unknown goods', goods(9), '商品不存在'],
])('says what is wrong with a link to %s', async (_, route, text) => {
  await open(route)
  await app.confirm(text)
})
