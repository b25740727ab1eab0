import { afterEach, expect, it } from 'vitest'
import { openApp, useBrowser, type App } from './app'

useBrowser()

let app: App
afterEach(() => app.close())

const stored = (key: string) =>
  app.page.evaluate(key => JSON.parse(localStorage['tovira.' + key] ?? 'null'), key)

const handOver = (payInfo: object) =>
  '/#/pagesPay/app-wxpay?payInfo=' + encodeURIComponent(JSON.stringify(payInfo))

it('pays what an app has handed over, in the zone of that app', async () => {
  const bill = { kind: 'offline-code', zone_id: 103, orderInfo: { id: 7, total: '12.5' } }
  app = await openApp(handOver(bill), { signedIn: true })
  await app.sees('12.50')
  await expect.poll(() => stored('zone_id')).toBe(103)

  await app.tap('取消订单')
  await app.sees('确定取消支付吗？')
  await app.tap('取消')
  await app.tap('立即支付')
  const messenger = app.page.frameLocator('iframe[title=微信]')
  await messenger.getByText('¥12.50').waitFor()
})

it('has nothing to pay where nothing readable was handed over', async () => {
  app = await openApp('/#/pagesPay/app-wxpay?payInfo=%7Bkind')
  await app.sees('没有待支付的内容')
})

it('shows each web page once, and runs no script as a part of the app', async () => {
  app = await openApp()
  await app.sees('云澜老城')
  const open = (url: string, title: string) =>
    app.page.evaluate(
      ([url, title]) => {
        localStorage['tovira.openUrl'] = JSON.stringify(url)
        location.hash = '/pagesCommon/web?title=' + encodeURIComponent(title)
      },
      [url, title],
    )
  const frame = app.page.locator('.top iframe[title=网页]')

  await open(app.url + '/messenger/live?title=湖边', '直播')
  await expect.poll(() => frame.getAttribute('src')).toContain('湖边')
  expect(await app.page.locator('.top header h1').innerText()).toBe('直播')
  expect(await stored('openUrl')).toBe('')

  await open('javascript://%0aparent.document.title="bad"', '别的')
  await expect.poll(() => app.page.locator('.top header h1').innerText()).toBe('别的')
  expect(await frame.count()).toBe(0)
})
