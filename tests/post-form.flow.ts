/*
 * Drives the form for publishing a post: filling it in, adding and dragging pictures, uploading
 * them, sending the post and paying. The sending has two steps, `/upload_img/start` for new
 * pictures and then an add request, and the tests hold, refuse or break either to see what is
 * kept. The helpers share `app`, which a test must set before using them. What reached the
 * operator is read from its records and requests, so a post or an upload sent twice is noticed.
 */
import { expect, it } from 'vitest'
import { uploads } from '../demo/uploads/records'
import { longId } from '../demo/posts/post'
import { onAnyServer } from './any-server'
import { openScreen, openStarted, type App, type Visit } from './app'
import { publish as publishPost } from './posts'

let app: App

const FLAT = '/pagesSocialInfo/submit-forms/submit-forms?id=11'
const MINE = '/pagesSocialInfo/service-order-list/service-order-list'
const ADD = '/social_info/add'

/**
 * `visit` is spread last: a `stored` in it replaces the default one whole, rather than adding to
 * it. The screen is also kept in `app`, where the helpers look for it.
 */
const open = async (route: string, visit: Visit = {}) =>
  (app = await openScreen(route, { signedIn: true, stored: { appChooseImage: true }, ...visit }))

const pictures = () => app.top('.picked')
const shownPictures = () =>
  pictures()
    .locator('img')
    .evaluateAll(all => all.map(image => (image as HTMLImageElement).src))

/** Pictures that can be told apart by their size. */
const photos = (count: number) =>
  Promise.all(
    Array.from({ length: count }, (_, at) =>
      app.page.screenshot({ clip: { x: 0, y: 0, width: 40, height: 100 + 60 * at } }),
    ),
  )

interface Point {
  x: number
  y: number
}

/** What holds a picture: a mouse or a finger. */
async function mouse() {
  const { mouse } = app.page
  return {
    async press({ x, y }: Point) {
      await mouse.move(x, y)
      await mouse.down()
    },
    move: ({ x, y }: Point) => mouse.move(x, y),
    release: () => mouse.up(),
  }
}

/**
 * Touches go through a DevTools session, which needs Chromium, as a drag takes separate start,
 * move and end events that a Playwright tap doesn't give. The end is sent with no points, meaning
 * that no finger is left.
 */
async function finger() {
  const phone = await app.page.context().newCDPSession(app.page)
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: Point[]) =>
    phone.send('Input.dispatchTouchEvent', { type, touchPoints })
  return {
    press: (point: Point) => send('touchStart', point),
    move: (point: Point) => send('touchMove', point),
    release: () => send('touchEnd'),
  }
}

/**
 * Takes the places by index, and measures them before the press, as the pictures can shift once
 * one is lifted. The scrolling has to come before the measuring, because the places are relative
 * to the viewport.
 */
async function drag(from: number, to: number, by: typeof mouse | typeof finger) {
  await pictures().first().scrollIntoViewIfNeeded()
  const places = await pictures().evaluateAll(all =>
    all.map(picture => {
      const { x, y, width, height } = picture.getBoundingClientRect()
      return { x: x + width / 2, y: y + height / 2 }
    }),
  )
  const [start, end] = [places[from], places[to]]
  const hand = await by()
  await hand.press(start)
  await app.linger(300)
  // Ten moves, from a tenth of the way to the whole. The limit of 1.05 lies midway between the
  // tenth and an eleventh, so the rounding of repeated 0.1 doesn't matter.
  for (let part = 0.1; part < 1.05; part += 0.1)
    await hand.move({
      // A hand is never quite still, also when it lets go where it has begun.
      x: start.x + 20 + (end.x - start.x) * part,
      y: start.y + (end.y - start.y) * part,
    })
  await app.linger(300)
  await hand.release()
}

const publish = () => app.press('发布')

/** What the items of a form were sent with. */
const valuesIn = ({ contents = '' }: Record<string, string | undefined>) =>
  JSON.parse(contents).map((entry: { value: unknown }) => entry.value)

/**
 * Throws if the operator doesn't have the path, so a value that was never uploaded fails the test.
 */
const sizeOf = (path: string) => uploads(app.operator).get(path)!.size

it('publishes pictures in the order into which they were dragged, and leads to the payment', async () => {
  await open(FLAT)
  await publish()
  await app.sees('标题是必填项')
  await app.field('标题').fill('两室"一厅"')
  await app.tap('出租')
  await app.tap('可养宠物')
  await app.tap('电梯')
  await app.field('月租或售价').fill('2200')
  await app.field('详情').fill('朝南，/月付')
  await app.field('联系电话').fill('13900007122')
  await app.page.getByRole('switch').check()
  const [a, b, c] = await photos(3)
  await app.addPictures(a, b, c)
  await expect.poll(() => pictures().count()).toBe(3)
  const order = await shownPictures()
  await drag(0, 2, mouse)
  await expect.poll(shownPictures).toEqual([order[1], order[2], order[0]])
  // From [1, 2, 0], taking index 2 to index 1 gives [1, 0, 2]. The last drag ends where it began
  // and must change nothing.
  await drag(2, 1, finger)
  await expect.poll(shownPictures).toEqual([order[1], order[0], order[2]])
  await drag(0, 0, finger)
  await app.tap('随时看房')
  await app.press('发布30天')
  await app.press('置顶7天')
  await app.press('置顶1天')

  const refused = { status: 0, msg: '稍后再试' }
  await app.control({ force: { path: '/upload_img/start', reply: refused } })
  await publish()
  await app.confirm('是否发布该信息？')
  await app.sees('获取图片上传失败1')
  await app.control({ force: { path: ADD, reply: refused } })
  await publish()
  await app.confirm('是否发布该信息？')
  await app.confirm('稍后再试')
  // Three files after two attempts: pictures that got through the first time aren't uploaded
  // again.
  expect(uploads(app.operator).size).toBe(3)

  const release = await app.hold(ADD)
  // Both clicks happen within one call in the page, with no time for the form to react on screen
  // in between. They must give one question and one request.
  await app.top('[type=submit]').evaluate((button: HTMLElement) => [button.click(), button.click()])
  await app.confirm('是否发布该信息？')
  await app.sees('提交中...')
  // Going back doesn't call off a post that is being sent; the payment still opens.
  await app.page.goBack()
  release()
  await app.messenger.getByText('¥9.00').waitFor()
  await app.control({ set: { 'paymentPace.hearing': 3 } })
  await app.answerMessenger()
  await expect.poll(app.route).toBe(`${MINE}?id=11`)

  // The first add is the refused one. The second is the post, and nothing may follow it.
  const [, sent, ...others] = await app.asked(ADD)
  expect(others).toEqual([])
  expect(sent).toMatchObject({ publish_day: '30', top_day: '1', type_id: '11', tags: '随时看房' })
  const values = valuesIn(sent)
  // Taken out of `values` at index 6, so that the rest can be compared below. The order [1, 0, 2]
  // of a, b, c is b, a, c, told by byte size.
  expect(values.splice(6, 1)[0].map(sizeOf)).toEqual([b, a, c].map(photo => photo.length))
  const phone = { value: '13900007122', phone_is_wx_num: true }
  // The quotes and the slash are gone from the texts, and the choices stand as 电梯,可养宠物 though they
  // were tapped the other way round.
  expect(values).toEqual(['两室一厅', '出租', '电梯,可养宠物', '2200', '', '朝南，月付', '', phone])

  await app.sees('两室一厅')
  await app.shown('.top .post-status').toMatch(/^待审核/)
  await app.control({ clock: 30 })
  await app.pullDown()
  await app.sees('审核通过')
})

onAnyServer('publishes an earlier post again, once, with the pictures it has', async () => {
  app = await openStarted({ signedIn: true, stored: { appChooseImage: true } })
  const earlier = publishPost(app.operator, 12, 20001, {
    says: {
      title: '旧书架',
      contents: '自提',
      image: ['/posts/books.png', '/posts/bed.jpg'],
      connect_input: { value: '13900007122', phone_is_wx_num: false },
    },
    tags: ['自提'],
  })
  const FORM = `/pagesSocialInfo/submit-forms/submit-forms?id=12&long_id=${longId(earlier)}`
  await app.go(FORM)
  await expect.poll(() => app.field('标题').inputValue()).toBe('旧书架')
  await app.addPictures(await app.page.screenshot())
  await expect.poll(() => pictures().count()).toBe(3)
  await drag(2, 0, finger)

  await publish()
  await app.confirm('是否发布该信息？')
  await app.sees('发布成功')
  await expect.poll(app.route).toBe(`${MINE}?id=12`)
  const [sent, ...others] = await app.asked(ADD)
  expect(others).toEqual([])
  // Sent as a new post: the earlier one's tags and its long id don't go along.
  expect(sent).toMatchObject({ tags: '', longId: '', publish_day: '0' })
  // The new picture leads after the drag. The two that the post had keep their paths, with @!png
  // or @!large added, and aren't uploaded: there is one upload start.
  expect(valuesIn(sent)[3]).toEqual([
    expect.stringMatching(/^\/uploads/),
    '/posts/books.png@!png',
    '/posts/bed.jpg@!large',
  ])
  expect(await app.asked('/upload_img/start')).toHaveLength(1)

  await app.control({ force: { path: '/social_info/detail', http: 500, times: 2 } })
  await app.go(FORM)
  await app.confirm('服务器开小差了', '取消')
  await app.press('重试')
  await app.field('标题').waitFor()
  expect(await pictures().count()).toBe(2)
})

it('tells of pictures that there is no room for', async () => {
  await open(FLAT)
  const [photo] = await photos(1)
  await app.addPictures(...Array<Buffer>(20).fill(photo))
  await app.sees('图片太多，只添加了前18张')
  expect(await pictures().count()).toBe(18)
})

it('calls off a post that is left during its upload, and has it as it was left, unless it was cancelled', async () => {
  app = await openStarted({ signedIn: true, stored: { appChooseImage: true } })
  const FORM = '/pagesSocialInfo/submit-forms/submit-forms?id=13'
  const detail = app.field('详情')
  const open = () => app.go(FORM)
  const leave = async () => {
    await app.page.goBack()
    // Waits until the form has gone, or the next `open` could find the old field.
    await detail.waitFor({ state: 'detached' })
  }
  await open()
  await detail.fill('今天的晚霞')
  await app.addPictures(await app.page.screenshot())
  const uploaded = await app.hold('/upload_img/start')
  await publish()
  await app.confirm('是否发布该信息？')
  await app.sees('上传中...')
  await leave()
  // Let go once the form has been left: the upload can go on, but no add request may follow. The
  // draft must still have its text and picture.
  uploaded()
  await open()
  await expect.poll(() => detail.inputValue()).toBe('今天的晚霞')
  expect(await pictures().count()).toBe(1)
  await app.settled()
  expect(await app.asked(ADD)).toEqual([])

  await app.control({ force: { path: ADD, http: 500 } })
  await publish()
  await app.confirm('是否发布该信息？')
  await app.confirm('服务器开小差了', '取消')
  // Cancelling discards the draft and with it the memory of the unanswered post, so the next one
  // is published without a warning.
  await app.press('取消')
  await app.confirm('是否取消？')
  await detail.waitFor({ state: 'detached' })
  await open()
  await detail.waitFor()
  expect(await detail.inputValue()).toBe('')
  // What is written next is another post.
  await detail.fill('今天的彩虹')
  await publish()
  await app.confirm('是否发布该信息？')
  await app.sees('发布成功')
})

it('lets go of an upload without an answer, and sends it again', async () => {
  app = await openScreen('/pagesSocialInfo/submit-forms/submit-forms?id=13', {
    signedIn: true,
    stored: { appChooseImage: true },
    control: { force: { path: '/upload_img/start', never: true } },
  })
  await app.field('详情').fill('今天的晚霞')
  await app.addPictures(await app.page.screenshot())
  await publish()
  await app.confirm('是否发布该信息？')
  await app.sees('上传中...')
  // It is offered after three seconds, over the form's own button of that name.
  await app.page.locator('[role=status]').getByRole('button', { name: '取消' }).dblclick()
  // The second click of the pair must not reach the form's own 取消, which would ask whether to
  // cancel.
  await app.noDialog()
  expect(await app.asked(ADD)).toEqual([])
  await app.field('详情').fill('今天的彩虹')
  await publish()
  await app.confirm('是否发布该信息？')
  await app.sees('发布成功')
  expect(await app.asked('/upload_img/start')).toHaveLength(2)
})

it('repeats a post from the form that lies below, without a second one', async () => {
  app = await openStarted({ signedIn: true, stored: { appChooseImage: true } })
  publishPost(app.operator, 12, 20001, { says: { title: '旧书架', contents: '自提' } })
  await app.go(`${MINE}?id=12`)
  async function again() {
    // The cards are drawn one after the other.
    await app.top('.post-card').first().getByText('再来一单').click()
    await app.top('.post-form').waitFor()
  }
  await again()
  await app.field('联系电话').fill('13900007122')
  await app.control({ force: { path: ADD, http: 500 } })
  await publish()
  await app.confirm('是否发布该信息？')
  await app.confirm('服务器开小差了', '取消')
  await publish()
  await app.confirm('上一次发布可能已提交', '查看我的发布')
  await again()
  await publish()
  await app.confirm('上一次发布可能已提交', '仍要发布')
  await expect.poll(app.route).toBe(`${MINE}?id=12`)
  // A list is on top and another one below it, with no form left between them; under both lies
  // `/pages/user/set`.
  await app.page.goBack()
  await expect.poll(app.route).toBe(`${MINE}?id=12`)
  await app.page.goBack()
  await expect.poll(app.route).toBe('/pages/user/set')
})

it('keeps a post whose customer must log in again', async () => {
  const FORM = '/pagesSocialInfo/submit-forms/submit-forms?id=13'
  await open(FORM)
  await app.field('详情').fill('今天的晚霞')
  await app.addPictures(await app.page.screenshot())
  await app.control({ force: { path: ADD, reply: { status: -1, msg: '' } } })
  await publish()
  await app.confirm('是否发布该信息？')
  await app.confirm('登录失效')
  await app.logIn()
  await expect.poll(app.route).toBe(FORM)
  expect(await app.field('详情').inputValue()).toBe('今天的晚霞')
  expect(await pictures().count()).toBe(1)
})

it('warns before it repeats a post that got no reply, until the customer has seen it', async () => {
  const FORM = '/pagesSocialInfo/submit-forms/submit-forms?id=13'
  await open(FORM)
  await app.field('详情').fill('今天的晚霞')
  await app.field('发布者昵称').fill('看云的人')
  await app.addPictures(await app.page.screenshot())
  await app.page.reload()
  await expect.poll(() => app.field('详情').inputValue()).toBe('今天的晚霞')
  // A reload keeps the text of a draft but not its pictures.
  await expect.poll(() => pictures().count()).toBe(0)

  await app.control({ force: { path: ADD, http: 500 } })
  await publish()
  await app.confirm('是否发布该信息？')
  await app.confirm('服务器开小差了', '取消')
  // Another type of post goes out without a warning, and its success doesn't clear the one that is
  // due for type 13.
  await app.go('/pagesCampusInfo/submit-forms?id=34')
  await app.top('textarea').fill('早安')
  await publish()
  await app.confirm('是否提交该信息？')
  await app.sees('提交成功')

  await app.go(FORM)
  await app.top('textarea').waitFor()
  await publish()
  // Set while the warning is open, so that the repeat fails too and a warning is due again.
  await app.control({ force: { path: ADD, http: 500 } })
  await app.confirm('上一次发布可能已提交', '仍要发布')
  await app.confirm('服务器开小差了', '取消')
  expect((await app.asked(ADD))[1]).toMatchObject({ user_name: '看云的人', is_anonymous: '1' })
  await publish()
  // Saying that it did succeed empties the draft and ends the warning; the next text is a new
  // post.
  await app.confirm('上一次发布可能已提交', '已经成功')
  await expect.poll(app.route).toContain('service-order-list')
  await app.go(FORM)
  await expect.poll(() => app.field('详情').inputValue()).toBe('')
  await app.field('详情').fill('明天的朝霞')
  await publish()
  await app.confirm('是否发布该信息？')
  await app.sees('发布成功')
})

it('has a new post on each list that led to its form, and its type among those of the customer', async () => {
  app = await openStarted({ signedIn: true })
  await app.go('/pagesSocialInfo/order-center/order-center')
  await app.sees('我发布的二手闲置')
  await app.go('/pagesSocialInfo/all-list/all-list?id=19')
  await app.top('[aria-label=发布]').click()
  await app.top('.types').getByText('街坊搭伙').click()
  await app.field('标题').fill('拼一车西瓜')
  await app.field('详情').fill('周六到')
  await app.field('联系电话').fill('13900007122')
  await publish()
  await app.confirm('是否发布该信息？')
  await app.sees('待审核')
  await app.page.goBack()
  await app.settled()
  // It is let through only after the first way back.
  await app.control({ clock: 30 })
  await app.go(`${MINE}?id=19`)
  await app.sees('审核通过')
  // The list below was last shown while the post awaited approval, so it has to be brought up to
  // date on the way back.
  await app.page.goBack()
  await app.sees('拼一车西瓜')
  await app.page.goBack()
  await app.sees('我发布的街坊搭伙')
})

it('has a form for whoever logs in first, and asks students for what the campus must know', async () => {
  // Gender is demanded, and the customer's is set to 0 below, so the login is followed by the
  // request for details.
  const campusSetting = { openRequireAvatar: 0, openRequireNickname: 0, openRequireGender: 1 }
  const FORM = '/pagesCampusInfo/submit-forms?id=31'
  app = await openStarted({ stored: { campusSetting }, control: { set: { 'users.0.gender': 0 } } })
  await app.go(FORM)
  await app.confirm('当前未登录', '取消')
  await expect.poll(app.route).toBe('/pages/user/set')
  await app.go(FORM)
  await app.confirm('当前未登录')
  await app.logIn()
  await app.sees('完善个人信息')
  await app.page.getByLabel('关闭').last().click()

  await app.field('标题').fill('取两个快递')
  await app.field('详情').fill('南门驿站')
  await app.field('联系电话').fill('13900007122')
  await app.field('跑腿报酬').fill('5')
  await app.tap('开始时间')
  await app.tap('确定')
  await app.tap('加急')
  await publish()
  await app.confirm('是否提交该信息？')
  await app.messenger.getByText('¥5.00').waitFor()
  // Left during the payment; after the reload the app shows the list of orders, and the post isn't
  // sent a second time.
  await app.page.reload()
  await expect.poll(app.route).toBe('/pagesCampusInfo/service-order-list?id=31&is_task=1')

  const [sent, ...others] = await app.asked('/campusInfo/add')
  expect(others).toEqual([])
  const day = expect.stringMatching(/^\d{4}-\d\d-\d\d$/)
  expect(sent).toMatchObject({ reward_money: '5', start_time: day, end_time: '', tags: '加急' })
  // The end was left open, so the period is the start followed by a dash and nothing more.
  expect(valuesIn(sent)[2]).toBe(`${sent.start_time} - `)
})
