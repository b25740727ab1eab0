import type { Locator } from 'playwright-core'
import { expect, it } from 'vitest'
import { posts } from '../demo/posts/records'
import { uploads } from '../demo/uploads/records'
import { openScreen, type App, type Visit } from './app'

let app: App

const FLAT = '/pagesSocialInfo/submit-forms/submit-forms?id=11'
const MINE = '/pagesSocialInfo/service-order-list/service-order-list'
const ADD = '/social_info/add'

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

const middle = async (element: Locator) => {
  const { x, y, width, height } = (await element.boundingBox())!
  return { x: x + width / 2, y: y + height / 2 }
}

async function drag(from: number, to: number) {
  await pictures().first().scrollIntoViewIfNeeded()
  const [start, end] = [await middle(pictures().nth(from)), await middle(pictures().nth(to))]
  const { mouse } = app.page
  await mouse.move(start.x, start.y)
  await mouse.down()
  await mouse.move(start.x + 10, start.y, { steps: 3 })
  await mouse.move(end.x, end.y, { steps: 10 })
  await app.page.waitForTimeout(300)
  await mouse.up()
}

async function dragByFinger(from: number, to: number) {
  await pictures().first().scrollIntoViewIfNeeded()
  const [start, end] = [await middle(pictures().nth(from)), await middle(pictures().nth(to))]
  const phone = await app.page.context().newCDPSession(app.page)
  const touch = (
    type: 'touchStart' | 'touchMove' | 'touchEnd',
    ...touchPoints: { x: number; y: number }[]
  ) => phone.send('Input.dispatchTouchEvent', { type, touchPoints })
  await touch('touchStart', start)
  await app.page.waitForTimeout(300)
  for (let step = 1; step <= 10; step++)
    await touch('touchMove', {
      x: start.x + ((end.x - start.x) * step) / 10,
      y: start.y + ((end.y - start.y) * step) / 10,
    })
  await app.page.waitForTimeout(300)
  await touch('touchEnd')
}

const publish = () => app.press('发布')

/** The sizes of the pictures that a post was sent with. */
const sentSizes = (value: string[]) => value.map(path => uploads(app.operator).get(path)!.size)

it('publishes pictures in the order into which they were dragged, and leads to the payment', async () => {
  await open(FLAT)
  await publish()
  await app.sees('标题是必填项')
  await app.field('标题').fill('两室"一厅"')
  await app.tap('出租')
  await app.tap('可养宠物')
  await app.tap('电梯')
  await app.field('详情').fill('朝南，/月付')
  await app.field('联系电话').fill('13900007122')
  await app.page.getByRole('switch').check()
  const [a, b, c] = await photos(3)
  await app.addPictures(a, b, c)
  await expect.poll(() => pictures().count()).toBe(3)
  const order = await shownPictures()
  await drag(0, 2)
  await expect.poll(shownPictures).toEqual([order[1], order[2], order[0]])
  await dragByFinger(2, 1)
  await expect.poll(shownPictures).toEqual([order[1], order[0], order[2]])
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
  expect(uploads(app.operator).size).toBe(3)

  const release = await app.hold(ADD)
  await app.top('[type=submit]').evaluate((button: HTMLElement) => [button.click(), button.click()])
  await app.confirm('是否发布该信息？')
  await app.sees('提交中...')
  await app.page.goBack()
  release()
  await app.messenger.getByText('¥9.00').waitFor()
  await app.messenger.getByText('立即支付').click()
  await expect.poll(app.route).toBe(`${MINE}?id=11`)

  const [, sent, ...others] = await app.asked(ADD)
  expect(others).toEqual([])
  expect(sent).toMatchObject({ publish_day: '30', top_day: '1', type_id: '11', tags: '随时看房' })
  const values = JSON.parse(sent.contents).map((entry: { value: unknown }) => entry.value)
  expect(sentSizes(values.splice(5, 1)[0])).toEqual([b, a, c].map(photo => photo.length))
  const phone = { value: '13900007122', phone_is_wx_num: true }
  expect(values).toEqual(['两室一厅', '出租', '电梯,可养宠物', '', '朝南，月付', '', phone])

  await app.control({ clock: 30 })
  await app.go('/pagesSocialInfo/all-list/all-list?id=11')
  await app.sees('两室一厅')
})
