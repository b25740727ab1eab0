/*
 * Writes reviews of shops and runners in a browser and compares what the customer sees with the
 * requests sent and the records of the demo operator. The hub lists what can be reviewed and leads
 * to the two forms, which upload pictures first and send the review after that. The tests insist
 * that a review goes out once despite double taps, reloads and lost replies, and that text and
 * pictures outlive a failure. `open` has to come first in a test, since it sets the `app` that the
 * helpers read.
 */
import { describe, expect, it } from 'vitest'
import { reviews } from '../demo/reviews/records'
import { openScreen, type App, type Visit } from './app'

/**
 * Shared by the helpers below and replaced by `open`, so two of these tests can't run at the same
 * time.
 */
let app: App

const UPLOAD = '/upload_img/start'
const CREATE = '/evaluate_shop/create'
const RIDER = '/evaluate/rider'

const screens = '/pages/orders/evaluate'
const newShopReview = `${screens}/evaluate?id=870001&evaluate_id=0`
const riderReview = `${screens}/evaluate_rider?id=870001`

/**
 * What a test stores is merged with the default key by key, while its other options come last and
 * replace the defaults whole.
 */
async function open(route: string, { stored, ...visit }: Visit = {}) {
  app = await openScreen(route, {
    signedIn: true,
    stored: { appChooseImage: true, ...stored },
    ...visit,
  })
}

const comment = () => app.top('textarea')
/**
 * One text for each entry of the hub, joined by commas: first the shop, then the runner. '已评价,去评价'
 * means that the shop has its review and the runner is still waiting for one.
 */
const marks = () => app.shown('.screen.top .mark')
const rate = (name: string, stars: number) =>
  app.top(`[aria-label=${name}] [aria-posinset="${stars}"]`).click()
/**
 * The request itself succeeds and the refusal lies in the body. With `status` 1 the same helper
 * makes a bare success without data.
 */
const refusal = (path: string, msg: string, status = 0) => ({
  force: { path, reply: { status, msg } },
})
/**
 * Loading and sending a runner's review share one path. Requests whose `_` begins with 'get' are
 * loads and drop out, while one without `_` stays in.
 */
const sentRider = async () => (await app.asked(RIDER)).filter(({ _ }) => !_?.startsWith('get'))

/** Waits until the form shows this many pictures that have really loaded. */
const pictures = (count: number) =>
  expect
    .poll(() =>
      app
        .top('.picture-picker img')
        .evaluateAll(all => all.filter(one => (one as HTMLImageElement).naturalWidth).length),
    )
    .toBe(count)

/**
 * Answers only the question before sending. What comes after it, a success or a refusal, is left
 * to the test.
 */
async function publish() {
  await app.top('[type=submit]').click()
  await app.confirm('确定要发布')
}

/**
 * The operator gets the review, but the phone doesn't learn of it. Declining the error dialog
 * leaves the form open in that uncertain state.
 */
async function publishUnanswered(path: string) {
  await app.loseReply(path)
  await publish()
  await app.confirm('请求错误啦', '取消')
}

describe('a shop review', () => {
  it('is published with pictures, changed once, and then fixed', async () => {
    await open('/pages/orders/viewOrder?id=870001')
    await app.tap('评价晒单')
    await marks().toBe('去评价,去评价')
    await app.press('老城牛肉面馆')
    await rate('服务态度', 3)
    // Blanks and line breaks alone count as no comment, and the form has to say so before it sends
    // anything.
    await comment().fill(' \n ')
    await app.press('发布评价')
    await app.sees('请输入评价内容！')
    await comment().fill('汤有点凉')
    await app.tap('匿名')
    const photo = await app.page.screenshot()
    await app.addPictures(photo, photo)
    await pictures(2)
    await publish()
    await app.sees('评价发布成功！')
    expect(await comment().inputValue()).toBe('汤有点凉')
    await app.answer()
    await marks().toBe('已评价,去评价')
    const [created] = await app.asked(CREATE)
    // Nobody rated the first score, so its '5' is what the form starts with. The pictures stay out
    // of `verdict`, because it is used again for the change, where they differ.
    const verdict = { match_score: '5', service_score: '3', comment: '汤有点凉', anonymous: '1' }
    const order = { order_id: '870001', shop_id: '1001' }
    // The whole request is compared, so an additional field with a value would fail as well.
    expect(created).toEqual({ _: 'create', ...order, ...verdict, images: expect.any(String) })

    await app.press('老城牛肉面馆')
    await pictures(2)
    await app.top('[aria-label=删除图片]').first().click()
    await app.addPictures(photo)
    await pictures(2)
    await app.sees('更改评价 (3天内可更改1次)')
    await publish()
    await app.confirm('评价发布成功！')
    const { id, images } = reviews(app.operator).at(-1)!
    // The first of two pictures was removed and a new one added, so "a,b" has to become "b,c". The
    // kept address comes from the first request, and the new one from the operator's record, as it
    // can't be known beforehand.
    expect(await app.asked('/evaluate_shop/save')).toEqual([
      {
        _: 'update',
        _id: String(id),
        ...verdict,
        images: `${created.images!.split(',')[1]},${images[1]}`,
      },
    ])

    await marks().toBe('已评价,去评价')
    await app.press('老城牛肉面馆')
    await pictures(2)
    await app.sees('汤有点凉')
    // The one change is used up, so the form may show the review but must offer neither a field to
    // type in nor a button that works.
    expect(await app.top('form :is(textarea, button:enabled)').count()).toBe(0)
    await app.page.goBack()
    await marks().toBe('已评价,去评价')
    await app.page.goBack()
    await app.sees('查看评价')
  })

  it('keeps what was typed through a failed upload, a refusal and a reload', async () => {
    const other = { ofOrder: 870002, shop_info: { id: 1002, name: '别家' } }
    // The shop handed over belongs to order 870002, while the address names 870001. The form has
    // to go by the address, or the review would be headed with the wrong shop.
    await open(newShopReview, { handed: { shopInfo: other } })
    await app.sees('评价 - 老城牛肉面馆')
    await rate('描述相符', 2)
    await comment().fill('面坨了')
    const photo = await app.page.screenshot()
    await app.addPictures(photo)
    await pictures(1)
    await app.page.reload()
    // A picture that has not been uploaded is lost with the page, and the customer is told. The
    // text and the stars survive, as the record at the end shows.
    await app.sees('图片没能保留，请重新添加')
    await app.addPictures(photo)
    await pictures(1)
    await app.control(refusal(UPLOAD, '空间已满'))
    await publish()
    await app.sees('获取图片上传失败1')
    // A picture that can't be uploaded stops the whole review, so it doesn't go out without it.
    expect(await app.asked(CREATE)).toEqual([])

    await app.control(refusal(CREATE, '稍后再试'))
    await publish()
    await app.confirm('稍后再试')
    await app.page.reload()
    // This time the picture outlives the reload without being added again, since its upload had
    // succeeded before the review was refused.
    await pictures(1)
    await publish()
    await app.confirm('评价发布成功！')
    expect(reviews(app.operator).at(-1)).toMatchObject({ match_score: 2, comment: '面坨了' })
    // One upload was refused and one succeeded. The last publishing reused that result, or there
    // would be a third.
    expect(await app.asked(UPLOAD)).toHaveLength(2)
  })

  it('is sent once despite a double tap and a reload before the answer', async () => {
    await open(newShopReview)
    await comment().fill('好吃')
    // The reply is not released in this test, so the reload happens while the form is still
    // waiting for it.
    await app.hold(CREATE)
    await app
      .top('[type=submit]')
      .evaluate((button: HTMLElement) => [button.click(), button.click()])
    await app.confirm('确定要发布评价吗？')
    await expect.poll(() => app.asked(CREATE)).toHaveLength(1)
    expect(await app.page.locator('dialog[open]').count()).toBe(0)
    await app.page.reload()
    // The address still says `evaluate_id=0`, yet the form must find the review that the operator
    // already has and offer a change instead of a second one.
    await app.sees('更改评价')
    expect(await comment().inputValue()).toBe('好吃')
  })

  it('is not sent once the customer has left during the upload, but waits as a draft', async () => {
    // Starting from the hub gives the step back a place to land, from which the same form can be
    // opened again.
    await open(`${screens}/shopList?id=870001&status=30`)
    await app.press('老城牛肉面馆')
    await comment().fill('好吃')
    await app.addPictures(await app.page.screenshot())
    await pictures(1)
    const release = await app.hold(UPLOAD)
    await publish()
    await app.sees('上传中...')
    await app.page.goBack()
    await app.press('老城牛肉面馆')
    // The upload of the abandoned form ends only now, with a new form on top. It must not go on to
    // send the review by itself.
    release()
    await publish()
    await app.confirm('评价发布成功！')
    const images = expect.stringMatching(/./)
    // One request in all, from the second publishing, and its picture shows that the draft kept
    // more than the text.
    expect(await app.asked(CREATE)).toMatchObject([{ comment: '好吃', images }])
  })

  it('is not sent again when only its answer was lost', async () => {
    await open(newShopReview)
    await publishUnanswered(CREATE)
    // Nothing was changed since the lost answer, so the form can recognise its own review at the
    // operator and report success instead of sending it again.
    await publish()
    await app.confirm('刚才的评价已经发布成功了')
    await app.sees('更改评价')
    expect(await app.asked(CREATE)).toHaveLength(1)
  })

  it('keeps what was typed after a lost answer, and does not call it published', async () => {
    await open(newShopReview)
    await publishUnanswered(CREATE)
    await comment().fill('好吃')
    await app.page.reload()
    await app.sees('更改评价')
    expect(await comment().inputValue()).toBe('好吃')

    // Uses up the one change that is allowed, again without the phone learning of it.
    await publishUnanswered('/evaluate_shop/save')
    await comment().fill('好吃，就是有点咸')
    await publish()
    // The text differs from what the operator holds, so calling it published would be false. As no
    // further change can be sent, the words are shown outside the form and not thrown away.
    await app.confirm('你现在写的内容还没有发布')
    await app.shown('.screen.top .unpublished').toContain('好吃，就是有点咸')
    expect(reviews(app.operator).at(-1)).toMatchObject({ comment: '好吃' })
    expect(await app.asked('/evaluate_shop/save')).toHaveLength(1)
  })
})

// Both forms are left half done in turn, so a draft shared between shop and runner, or cleared by
// the other one's visit, would show up here.
it('waits as it was left, while the runner is reviewed and after a wrong step back', async () => {
  await open(`${screens}/shopList?id=870001&status=30`)
  await app.press('老城牛肉面馆')
  await comment().fill('汤有点凉')
  await app.control(refusal(CREATE, '稍后再试'))
  await publish()
  await app.confirm('稍后再试')
  await app.page.goBack()
  await app.press('骑手:')
  await app.press('快速准时')
  await app.page.goBack()

  await app.press('老城牛肉面馆')
  await expect.poll(() => comment().inputValue()).toBe('汤有点凉')
  await app.page.goBack()
  await app.press('骑手:')
  await expect.poll(() => comment().inputValue()).toBe('快速准时')
  await publish()
  await app.confirm('评价发布成功！')
  // A tag is sent with a comma after it, though the field shows it without one. The list has one
  // entry, so the shop's text was not sent to the runner.
  expect((await sentRider()).map(({ comment }) => comment)).toEqual(['快速准时，'])
})

describe('a runner’s review', () => {
  it('takes tags and pictures, tells a refusal, and lets its last picture go', async () => {
    await open(`${screens}/shopList?id=870001&status=30`)
    await app.press('骑手:何立夏')
    await app.press('快速准时')
    await rate('服务态度', 2)
    await app.press('态度不好')
    // Tags are written into the comment in the order they are pressed, with a comma between them.
    expect(await comment().inputValue()).toBe('快速准时，态度不好')
    await app.addPictures(await app.page.screenshot())
    await pictures(1)
    await app.control(refusal(RIDER, '含有敏感词'))
    await publish()
    await app.confirm('含有敏感词')
    await publish()
    await app.confirm('评价发布成功！')
    await marks().toBe('去评价,已评价')
    // The review was published twice but its picture uploaded once: a refusal must not cost a
    // second upload.
    expect(await app.asked(UPLOAD)).toMatchObject([{ _name_: 'rider.evaluate' }])

    await app.press('骑手:何立夏')
    await pictures(1)
    // Opened again with two stars, the form marks just the one tag as pressed, though the comment
    // holds both.
    await app.shown('.screen.top [aria-pressed=true]').toBe('态度不好')
    // Taking away the last picture has to reach the operator as an empty list. If it were sent as
    // no change, the old picture would stay.
    await app.press('删除图片')
    await publish()
    await app.confirm('更改评价成功！')
    expect(reviews(app.operator).at(-1)).toMatchObject({
      of: 'rider',
      comment: '快速准时，态度不好，',
      images: [],
      effec_at: 0,
    })
  })

  it('asks how a driver drove, not how goods arrived', async () => {
    await open('/pages/rider/order/view?id=890014')
    await app.press('评价晒单')
    await app.sees('驾驶平稳')
    await app.sees('礼貌热情')
    // Hidden elements are left out of the count, as words that the customer can't see do no harm.
    expect(
      await app.page
        .getByText(/送货|货品/)
        .locator('visible=true')
        .count(),
    ).toBe(0)
  })

  it('serves an errand, starts empty after a refused load, and needs no comment', async () => {
    // A refusal with status 0 means here that there is no review yet, so the form opens empty. The
    // failures in the table further down must not be read that way.
    await open(`${screens}/evaluate_rider?kind=1&id=77`, { control: refusal(RIDER, '暂无评价') })
    await rate('送货速度', 1)
    await app.control(refusal(RIDER, '', 1))
    await publish()
    await app.confirm('评价发布成功！')
    expect(await sentRider()).toMatchObject([
      { _: 'create', kind: '1', target_id: '77', match_score: '1', comment: '' },
    ])
  })
})

// A form shown after a failed load would look like a missing review and invite a second one. Both
// kinds of failure are tried, an HTTP error and a reply with status -1.
it.each([
  [
    `${screens}/evaluate?id=870010&evaluate_id=61001`,
    { path: '/evaluate_shop/get', http: 500, times: 2 },
  ],
  [newShopReview, { path: '/evaluate_shop/getOrderShops', http: 500, times: 2 }],
  [riderReview, { path: RIDER, http: 500 }],
  [riderReview, { path: RIDER, reply: { status: -1, msg: '请重新登录' } }],
])('offers no form on %s after %j, until a retry loads it', async (route, force) => {
  await open(route, { control: { force } })
  await app.answer('取消')
  await app.sees('没有加载出来')
  expect(await app.top('form').count()).toBe(0)
  // The forced failures are used up by now, so the retry gets a real reply.
  await app.press('重试')
  await app.top('[type=submit]').waitFor()
})

describe('the hub', () => {
  it('opens nothing for a closed order without a review', async () => {
    await open(`${screens}/shopList?id=870001&status=40`)
    await marks().toBe('已评价,去评价')
    await app.press('老城牛肉面馆')
    // This needs the hub to be on top, so it would fail if the press on the shop had opened a
    // screen. The shop is marked as reviewed here although it has no review.
    await app.press('骑手:')
    await app.sees('送货速度')
    await app.page.goBack()
    await expect.poll(app.route).toContain('shopList')
  })

  it('reads an archived order, and finds its review even if the marks failed to load', async () => {
    // The helper's reply is spread so that it can be forced twice, which a single refusal would
    // not cover.
    const { force } = refusal('/evaluate_shop/getOrderShops', '稍后再试')
    const control = { force: { ...force, times: 2 } }
    await open(`${screens}/shopList?from=history&id=870011&status=40`, { control })
    await app.confirm('稍后再试')
    await app.press('绿野轻食')
    await app.sees('鸡胸肉不柴')
    expect(await app.top('[type=submit]').count()).toBe(0)
    // An archived order must be read from the archive, so the usual request for its details is not
    // sent.
    expect(await app.asked('/customer2/getOrderDetail')).toEqual([])
  })
})
