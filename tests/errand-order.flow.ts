/*
 * Drives the errand form in a browser and checks which orders arrive at the demo server, and with
 * what content. The tests share `me`, so `ordering` or `ready` has to assign it before any other
 * helper is used, and the tests can't run side by side. Most of them hold, lose or force a reply
 * first, then tap, leave or reload the page, and let the reply go at the end. The outcome is read
 * twice: from the screen, and from what the server has recorded or was asked.
 */
import type { Route } from 'playwright-core'
import { describe, expect, it } from 'vitest'
import { uploads } from '../demo/uploads/records'
import type { Visit } from './app'
import { ordering, type Ordering } from './errands'

let me: Ordering

const CREATE = '/run/create'
const PRICE = '/run/calculate_price'
const FORM = '/home/getRunTypeOne'
const UPLOAD = '/upload_img/start'
/**
 * Also compared with `me.route` as a whole, so the query has to keep exactly this spelling.
 */
const form = (type: number) => `/pages/rider/form?id=${type}`

/** Something bought nearby for 12 yuan, with a tip of 4. */
async function ready(visit?: Visit) {
  // Type 11 is what `form(11)` opens too, so a test can return to this form by its address.
  me = await ordering(11, visit)
  await fill()
}

async function fill() {
  await me.top('textarea').fill('桂花糕两盒')
  await me.amountOf('商品预算', 12)
  await me.amountOf('小费', 4)
  await me.total()
}

/**
 * Takes `me.route` uncalled, so that each attempt of the poll reads the route anew. The promise
 * has to be awaited by the caller, or the test goes on before the list is open.
 */
const listOpens = () => expect.poll(me.route).toBe('/pages/rider/order/index')
const created = () => me.asked(CREATE)

describe('one tap, one errand', () => {
  it('however often the customer taps, or goes back, on a slow line', async () => {
    await ready()
    // Held before the first tap, so that the reply can't end the wait while the further taps are
    // still coming.
    const release = await me.hold(CREATE)
    await me.top('.submit').dblclick()
    // Both the button and the answer to its question are clicked twice, which must still make one
    // errand.
    await me.page.locator('dialog[open] button', { hasText: '确定' }).dblclick()
    // The errand is on record while the page still waits for the reply, since `release` is called
    // further down.
    await expect.poll(() => me.errands().length).toBe(1)
    // A dispatched event skips Playwright's check that the button can be reached, so it arrives
    // even if something covers the button.
    await me.top('.submit').dispatchEvent('click')
    await me.page.goBack()
    await me.sees('订单提交中...')
    release()
    await listOpens()
    // Counted again after the reply, because a tap that was merely queued would send its request
    // by now.
    expect(me.errands()).toHaveLength(1)
  })

  // Needs a filled form, and leaves it open. The server may have the order, but the page never
  // gets the reply: the first question is declined with 取消, and the second dialog warns that the
  // order may exist.
  const loseOne = async () => {
    await me.loseReply(CREATE)
    await me.submit()
    await me.answer('取消')
    await me.confirm('订单可能已经提交', '知道了')
  }

  it('when the answer is lost: the form stays, and asks before it sends the same again', async () => {
    await ready()
    await loseOne()
    expect(await me.top('textarea').inputValue()).toBe('桂花糕两盒')
    await me.tapSubmit()
    await me.confirm('上一笔订单可能已提交', '取消')
    // Still one request: declining the question sent nothing more.
    expect(await created()).toHaveLength(1)

    // Another type with another text counts as a different errand, so it goes through without an
    // answer about the last one.
    await me.go(form(44))
    await me.sees('办事地点')
    await me.top('textarea').fill('取号')
    await me.submit()
    await listOpens()
  })

  it('once the customer knows of it: the form is empty, unless it holds another one by then', async () => {
    await ready({ stored: { appChooseImage: true } })
    // In the first round the text is changed after the loss, so 绿豆糕两盒 is another errand and must
    // still be there afterwards. The second round loses just that text and leaves it unchanged, so
    // the form must come back empty.
    for (const next of ['绿豆糕两盒', '']) {
      await me.addPictures(await me.page.screenshot())
      await loseOne()
      // The picture comes from the server then.
      await me.page.reload()
      await me.total()
      if (next) await me.top('textarea').fill(next)
      await me.tapSubmit()
      // With 已经成功 the customer settles that the lost order exists, and the list opens instead of a
      // second submission.
      await me.confirm('上一笔订单可能已提交', '已经成功')
      await listOpens()
      await me.go(form(11))
      await expect.poll(() => me.top('textarea').inputValue()).toBe(next)
    }
  })

  // The errand must exist before this is called, because its id is read once, as the poll is set
  // up, and not at each attempt.
  const ownScreenOpens = async () => {
    await expect.poll(me.route).toContain(`/pages/rider/order/view?id=${me.errands()[0].id}`)
    await me.sees('现在支付')
    expect(await created()).toHaveLength(1)
  }

  it('whose payment link fails: its own screen offers the payment again', async () => {
    // Refuses the payment and not the order, so the errand is on record by the time 维护中 is shown.
    const force = { path: '/wxpay/create', reply: { status: 0, msg: '维护中' } }
    await ready({ control: { force } })
    await me.tap('支付宝支付')
    await me.submit()
    await me.confirm('维护中')
    await ownScreenOpens()
  })

  it('whose code of Alipay is closed: all stays in sight until then, and its own screen offers it again', async () => {
    await ready({
      // Left over from a zone where the customer may choose the runner.
      stored: { selectRiderInfo: { uid: 9, name: '老周' } },
      control: { set: { 'settings.open_user_run_assign_rider': 0 } },
    })
    await me.tap('支付宝支付')
    await me.submit()
    // Waits for the payment page, or the step back would leave the form instead.
    await me.messenger.getByText('确认付款').waitFor()
    await me.page.goBack()
    // The tip of 4 is in sight again after the step back, so the errand's own screen may open only
    // when the dialog is closed.
    await me.sees('¥4')
    await me.top('[role=dialog]').getByLabel('关闭').click()
    await ownScreenOpens()
  })

  it('of which the customer is told after a reload of its payment page', async () => {
    await ready()
    await me.tap('支付宝支付')
    await me.submit()
    await me.messenger.getByText('确认付款').waitFor()
    // A reload drops what the page held in memory, so the errand has to be known from elsewhere to
    // be offered here.
    await me.page.reload()
    await me.confirm('订单已提交', '查看订单')
    await expect.poll(me.route).toBe(`/pages/rider/order/view?id=${me.errands()[0].id}`)
    expect(me.errands()).toHaveLength(1)
  })

  it('paid by the stored value alone, of a form without fields', async () => {
    me = await ordering(46, { control: { mode: 'regulars' } })
    await me.sees('-9.00元')
    // With a total of 0 the success page must open directly, with no frame for a payment on the
    // way.
    expect(await me.total()).toBe(0)
    await me.submit()
    await me.page.waitForURL(/pay-success/)
    expect(await me.page.locator('iframe').count()).toBe(0)
  })
})

describe('the errand that was confirmed', () => {
  it('waits for its price without the coupon that was dropped', async () => {
    await ready()
    const before = await me.total()
    // Held before the coupon is dropped, so that the tap on submit meets a price that is still
    // being calculated.
    const release = await me.hold(PRICE)
    await me.row('优惠券')
    await me.tap('不使用优惠券')
    await me.tap('确定')
    await me.tapSubmit()
    await me.sees('计算中...')
    // The question may not open over an old price. It follows after `release` by itself, without a
    // second tap.
    expect(await me.page.locator('dialog[open]').count()).toBe(0)
    release()
    await me.confirm('确定要提交订单吗')
    await listOpens()
    // Without the coupon the errand costs 2 more. The template fits whole yuan only: a `before` of
    // 14 would have to be sent as 16.00.
    expect(me.errands()[0].sent).toMatchObject({ coupon_id: '', client_actual: `${before + 2}.00` })
  })

  it('has no price that was refused, which is told once, and again when the customer asks', async () => {
    await ready()
    // Refused 99 times, so that the later request by a tap on submit fails as well.
    await me.control({ force: { path: PRICE, reply: { status: 0, msg: '太远了' }, times: 99 } })
    await me.amountOf('小费', 6)
    await me.confirm('太远了')
    // Looking away and back must not open the same refusal again; the tap on submit below does.
    await me.lookAway()
    await me.noDialog()
    await me.tapSubmit()
    await me.confirm('太远了')
  })

  it('is bought in a shop at the price of the day', async () => {
    me = await ordering(46)
    await me.go('/pages/shop/shop-proxy?shop_id=1207&type_id=12')
    const plus = me.top('.goods-card').filter({ hasText: '臭豆腐' }).getByLabel('增加')
    // Each piece costs 10 and the cart adds 1 to the sum, so the bar shows ¥11, ¥21 and ¥31.
    for (const sum of [10, 20, 30]) {
      await plus.click()
      await me.shown('.top .cart-bar').toContain(`¥${sum + 1}`)
    }
    const force = {
      path: '/customer2/calculateGoodsPrice',
      reply: { status: 0, msg: '稍后再试' },
      times: 2,
    }
    await me.control({ force })
    await me.top('.cart-bar .go').click()
    await me.confirm('稍后再试')
    // As long as the goods have no price the total is the fee alone. The tap on submit asks again
    // and adds the 31 of the cart.
    const fee = await me.total()
    await me.tapSubmit()
    await expect.poll(me.total).toBe(fee + 31)

    // The price changes while the question is open, so the confirmation itself meets the new one.
    // Three pieces at 12 and the extra 1 make 37 in place of 31.
    await me.control({ set: { 'shops.1207.goods.12070001.price': '12' } })
    await me.confirm('确定要提交订单吗')
    await me.confirm('价格有变动')
    await expect.poll(me.total).toBe(fee + 37)
    await me.submit()
    await listOpens()
    // One errand in all: the confirmation at the old price created none.
    expect(me.errands()).toHaveLength(1)
  })

  // The entries are functions because `me` has no value yet when this table is built.
  it.each([
    ['tip', () => me.amountOf('小费', 10)],
    ['description', () => me.top('textarea').fill('绿豆糕两盒')],
  ])('isn’t sent with another %s, entered while its picture was on the way', async (_, enter) => {
    me = await ordering(46, { stored: { appChooseImage: true } })
    const ways: Route[] = []
    // Collects the requests without answering them, so each stays open until the test fulfils it.
    // It has to be in place before the form opens.
    await me.page.route('**/apay/isSupport', route => void ways.push(route))
    await me.go(form(11))
    await fill()
    await me.addPictures(await me.page.screenshot())
    const release = await me.hold(UPLOAD)
    await me.submit()
    // The dialog of a failing request takes the mask away.
    for (const attempt of [0, 1]) {
      // Attempt 0 waits for a first request, and attempt 1 for a second, which comes once the
      // first has failed. `ways[attempt]` therefore exists when it is used.
      await expect.poll(() => ways.length).toBeGreaterThan(attempt)
      await ways[attempt].fulfill({ status: 500 })
    }
    await me.confirm('服务器开小差了', '取消')
    // Entered after the customer has confirmed and while the upload is still held, so what was
    // confirmed and what the form holds differ once it ends.
    await enter()
    release()
    await me.sees('订单有变动')
    expect(await created()).toEqual([])

    await me.submit()
    await listOpens()
    // The second submission uses the picture that is already uploaded, so there is one upload for
    // two attempts.
    expect(await me.asked(UPLOAD)).toHaveLength(1)
  })
})

it('is there and priced after the login that has run out meanwhile', async () => {
  await ready()
  const before = await me.total()
  // Status -1 is what the page takes for a login that has run out. It hits the price request that
  // the new tip sets off.
  await me.control({ force: { path: PRICE, reply: { status: -1, msg: '' } } })
  await me.amountOf('小费', 6)
  await me.confirm('登录失效，请重新登录')
  await me.logIn()
  await expect.poll(me.route).toBe(form(11))
  // The tip went from 4 to 6, so the total is 2 higher: the amount entered just before the login
  // was kept and priced.
  await expect.poll(me.total).toBe(before + 2)
  expect(await me.top('textarea').inputValue()).toBe('桂花糕两盒')
  await me.submit()
  await listOpens()
})

describe('a picture', () => {
  it('that can’t be sent holds the errand back', async () => {
    await ready({ stored: { appChooseImage: true } })
    await me.addPictures(await me.page.screenshot())
    await me.intercept(UPLOAD, route => route.abort())
    await me.submit()
    await me.sees('获取图片上传失败')
    expect(await created()).toEqual([])
    // The same form is submitted again without adding the picture anew, so a failed upload must
    // leave it in place to be tried once more.
    await me.submit()
    await listOpens()
    expect(me.errands()[0].images).toHaveLength(1)
  })

  it('on its way is no reason to send what the customer has left', async () => {
    // Form 46 comes first so that there is a screen to go back to, and its route shows that form
    // 11 was left.
    me = await ordering(46, { stored: { appChooseImage: true } })
    await me.go(form(11))
    await fill()
    await me.addPictures(await me.page.screenshot())
    const release = await me.hold(UPLOAD)
    await me.submit()
    await me.sees('上传中...')
    await me.page.goBack()
    await expect.poll(me.route).toBe(form(46))
    release()
    // That nothing is sent can't be polled for, since it is true at the start as well. The page
    // has to settle after the upload first.
    await me.settled()
    expect(await created()).toEqual([])
  })
})

it('sends nothing of a form that has not come, and names the form once it has', async () => {
  me = await ordering(46)
  // The form is held back and then fails, so the forced tap lands on a bar whose form is unknown.
  const release = await me.hold(FORM)
  await me.control({ force: { path: FORM, http: 500, times: 2 } })
  await me.go(form(44))
  // A forced tap doesn't wait for the screen to have slid in, but this does.
  await me.top('.errand-bar .submit').hover()
  await me.top('.errand-bar .submit').click({ force: true })
  release()
  await me.confirm('服务器开小差了', '取消')
  await me.tap('重试')
  await me.sees('办事地点')
  await me.shown('dialog[open]').toBe('')
  await me.shown('.top header h1').toBe('万能帮办')
})

it('keeps what was filled in before the address book came', async () => {
  const fields = 'errandKinds.0.types.11.forms'
  // Index 0 gets another name and index 13 becomes required. Both must be set before the form is
  // loaded.
  const set = { [`${fields}.0.form_name`]: 'wish', [`${fields}.13.is_required`]: 1 }
  me = await ordering(46, { control: { set } })
  // With the address book held back, the text and the day are entered first, and its late arrival
  // must not reset them.
  const release = await me.hold('/address/all')
  await me.go(form(11))
  await me.press('要小票')
  expect(await me.top('textarea').inputValue()).toBe('要小票')
  await me.row('送达时间')
  await me.tap('明天')
  release()
  await me.sees('林小满')
  await me.top('[role=dialog] .right button').first().click()
  // Asks for a digit right after 明天, so a day without a time wouldn't pass.
  await me.shown('.top .field-row:has-text("送达时间")').toMatch(/明天\d/)
})

it('goes between addresses whose forms stay open until they are saved', async () => {
  me = await ordering(21)
  await me.total()
  // A locator searches again at each use, so both stay valid while address screens open and close.
  const [start, end] = ['发货地址', '收货地址'].map(label =>
    me.top('.address-field').filter({ hasText: label }),
  )
  // Steps back while the save is held. The save must still finish and be reported after `release`.
  const saveSlowly = async () => {
    const release = await me.hold('/address/save')
    await me.press('保存')
    await me.sees('保存中...')
    await me.page.goBack()
    release()
    await me.sees('保存成功')
  }
  await end.getByRole('button').first().click()
  await me.pasteAddress()
  await saveSlowly()
  await end.getByText('欧阳小雨').waitFor()
  await me.total()

  await start.getByRole('button').first().click()
  await me.field('联系电话').fill('13900139000')
  await saveSlowly()
  await me.tapSubmit()
  await me.confirm('确定要提交订单吗')
  await listOpens()
  // In this form the 收货地址 is sent under the `ride_` names and the 发货地址 under the plain ones, so
  // these two fields prove that each end kept its own change.
  expect(me.errands()[0].sent).toMatchObject({
    'fields[ride_name]': '欧阳小雨',
    'fields[phone]': '13900139000',
  })
})

describe('while its address is being corrected', () => {
  const address = () => me.top('.address-field')
  // Leaves the address screen open with one field changed and not yet saved.
  const correct = async (field: string, text: string) => {
    await ready()
    await address().getByText('林小满').click()
    await me.field(field).fill(text)
  }

  it('goes to the one that was chosen before the answer came', async () => {
    await correct('联系电话', '13900139000')
    const release = await me.hold('/address/save')
    await me.press('保存')
    await me.sees('保存中...')
    await me.page.goBack()
    await me.back()
    // Another address is chosen while the save is under way. Its late reply may update the book,
    // but not this choice.
    await me.takeUsual('收货地址')
    release()
    await me.sees('保存成功')
    await me.submit()
    await listOpens()
    expect(me.errands()[0].sent).toMatchObject({ 'fields[name]': '林国平' })
  })

  it('waits until the book tells what has become of that', async () => {
    const fail = () => me.control({ force: { path: '/address/all', http: 500, times: 99 } })
    const refuses = async (text: string) => {
      await me.page.goBack()
      await me.back()
      await me.tapSubmit()
      await me.sees(text)
      expect(await created()).toEqual([])
      // Lifts the forced failures last, as the refused submission above still needs them.
      await me.control({ forget: true })
    }
    await correct('门牌号', '7栋')
    // The reply to the save is lost and the book can't be read either, so the form can't tell
    // whether 7栋 was stored. It has to refuse until the book loads.
    await me.loseReply('/address/save')
    await fail()
    await me.press('保存')
    await me.confirm('请求错误啦', '取消')
    await refuses('没有加载出来，请重试')
    await address().getByText('7栋').click()

    // One that opens anew doesn't know any address.
    await me.field('门牌号').waitFor()
    await me.page.reload()
    await me.field('门牌号').waitFor()
    await fail()
    await refuses('常用地址没有加载出来')
    await me.tap('重试')
    await address().getByText('7栋').waitFor()
    await me.submit()
    await listOpens()
    expect(me.errands()[0].sent['fields[address]']).toContain('7栋')
  })
})

it('keeps half an address for the end of the errand that it was written for', async () => {
  const force = { path: '/address/all', reply: { status: 1, data: [] }, times: 9 }
  me = await ordering(21, { control: { force } })
  const name = () => me.field('联系人').inputValue()
  await me.press('请选择发货地址')
  await me.field('联系人').fill('欧阳小雨')
  await me.page.goBack()
  await me.press('请选择收货地址')
  // The other end starts empty: what was half written belongs to the 发货地址 and returns with it.
  await expect.poll(name).toBe('')
  await me.page.goBack()
  await me.press('请选择发货地址')
  await expect.poll(name).toBe('欧阳小雨')
})

it.each([
  ['place', 41, '请填写地址', '排队地点'],
  ['file', 51, '请先上传文件', '打印文件'],
])('leads to a missing %s in place of a price or a question', async (_, type, text, label) => {
  me = await ordering(type)
  await me.settled()
  await me.shown('.top .errand-bar .total').toBe('总价--')
  // A low window pushes the row out of sight, so that the tap on submit has to scroll to it.
  await me.page.setViewportSize({ width: 375, height: 420 })
  await me.toEnd()
  await me.tapSubmit()
  await me.sees(text)
  const row = me.top('.field-row').filter({ hasText: label }).first()
  const isInSight = () =>
    row.evaluate(element => {
      // The row has to be clear of the upper 44 and the lower 100 pixels. In a window 420 high it
      // must lie between 44 and 320.
      const { top, bottom } = element.getBoundingClientRect()
      return top > 44 && bottom < innerHeight - 100
    })
  await expect.poll(isInSight).toBe(true)
  await me.noDialog()
})

it('sends no parcel without its size', async () => {
  // Without price rules there is no size to choose, so the parcel can be added but not ordered.
  const force = { path: '/express/getPriceRule', reply: { status: 1, data: null } }
  me = await ordering(33, { control: { force } })
  await me.tap('+ 添加取件物品')
  await me.press('快递站点')
  await me.press('点击手动填写')
  await me.field('快递站点').fill('东门')
  await me.tap('保存')
  await me.top('[placeholder=请填写取件码]').fill('5')
  await me.tap('确认添加')
  await me.sees('东门')
  await me.submit()
  await me.sees('东门的物品规格未选，请添加物品规格')
  expect(await created()).toEqual([])
})

it('repeats an errand with its pictures, and nothing of it in the next form', async () => {
  const receive = { name: '林小满', phone: '138', address: '书院坊', position: '118.6385,29.0617' }
  const start = { ride_type: '1', ride_address: '鼓楼', ride_position: '118.621,29.051' }
  const again_order = {
    id: 7,
    images: ['/uploads/cake.png'],
    content: '蛋糕',
    goodcode: '1234',
    fields: { ...receive, ...start, weight: '9 公斤', weight_index: '4', ride_device: '小轿车' },
  }
  me = await ordering(46)
  // Puts the picture where the repeated order expects it, so its path leads to a file.
  uploads(me.operator).set('/uploads/cake.png', new File(['x'], 'cake.png'))
  await me.store({ again_order })
  const release = await me.hold(FORM)
  await me.go(form(21) + '&of=7')
  // The first request came from form 46, so the second one shows that the repeated form is waiting
  // when it is left.
  await expect.poll(async () => (await me.asked(FORM)).length).toBe(2)
  await me.page.goBack()
  await expect.poll(() => me.page.locator('.errand-bar').count()).toBe(1)
  release()
  await me.go(form(11))
  await me.sees('商品预算')
  // The repeated form was left before it had loaded, and its 蛋糕 must not turn up in this one.
  expect(await me.top('textarea').inputValue()).toBe('')

  await me.store({ again_order })
  await me.go(form(21) + '&of=7')
  await me.sees('鼓楼')
  await me.submit()
  await listOpens()
  const [errand] = me.errands()
  // The index of `ride_device` isn't in the stored order, so it has to be found by the name 小轿车.
  expect(errand.sent).toMatchObject({
    ...{ again_order_id: '7', 'indexes[ride_device]': '2', 'fields[weight]': '9 公斤' },
  })
  // The picture keeps its path and isn't uploaded again.
  expect([errand.images, await me.asked(UPLOAD)]).toEqual([again_order.images, []])
})
