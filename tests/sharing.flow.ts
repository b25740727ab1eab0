/*
 * Shares a screen as one customer and opens the link as another, who must find the same thing in
 * the sender's zone. `screens` gives the path and what to expect there. The test takes one link
 * from `card` and, where the entry has a `button`, a second from `scanned`; both come without the
 * app's address, ready for `openApp`. The last test is about a share begun before its texts have
 * arrived.
 */
import jsQR from 'jsqr'
import { expect, it } from 'vitest'
import { cuts } from '../demo/bargains/records'
import { openApp, openStarted, type App } from './app'

/**
 * The exact name leaves out longer ones such as 分享好友拆红包, and the filter leaves out bars that are
 * hidden.
 */
const bar = (app: App) =>
  app.page.getByRole('button', { name: '分享', exact: true }).locator('visible=true').first()

/** The card for a friend, as the messenger gets it from the screen on top. */
async function card(app: App) {
  await bar(app).click()
  await app.tap('发送给朋友')
  // Title and path of the card are read from the query of the frame's address, which may be
  // relative to the app.
  const page = new URL((await app.page.locator('iframe').getAttribute('src'))!, app.url)
  await app.page.goBack()
  // The frame must be gone before the caller presses anything on the screen beneath.
  await app.page.locator('iframe').waitFor({ state: 'detached' })
  const { title, path } = Object.fromEntries(page.searchParams)
  // The slash in front is optional: `pages/x` and `/pages/x` both become `/#/pages/x`.
  return { title, link: path.replace(/^\/?/, '/#/') }
}

/** What a phone reads from the code on the poster. */
async function scanned(app: App) {
  await app.press('生成海报')
  const poster = app.page.getByRole('img', { name: '海报', exact: true })
  const pixels = await poster.evaluate(async (picture: HTMLImageElement) => {
    // A picture that isn't decoded yet could leave the canvas empty.
    await picture.decode()
    const pen = new OffscreenCanvas(750, 1334).getContext('2d')!
    pen.drawImage(picture, 0, 0)
    // Cuts out the square from 205 to 555 across and 959 to 1309 down. If the code moves on the
    // poster, these numbers have to follow. The pixels leave the browser as plain numbers, 350 ×
    // 350 × 4 = 490,000 of them, and are made into bytes again for `jsQR`.
    return [...pen.getImageData(205, 959, 350, 350).data]
  })
  const code = jsQR(Uint8ClampedArray.from(pixels), 350, 350)
  // `jsQR` gives null where it finds no code, and the test then fails here.
  return code!.data.replace(app.url, '')
}

interface Shared {
  title: string
  /** What friends see there, signed in where the screen asks for it. */
  shows: string
  asksToLogIn?: boolean
  /** Opens the sheet with the poster. */
  button?: string
}

/**
 * Shared by three screens. The list of goods spreads it first, so that its own `shows` and
 * `button` win.
 */
const task = { title: '好东西一起砍，砍到最低带回家', shows: '帮忙砍一刀', button: '邀请好友' }

/**
 * Each entry becomes a test of its own, named after its path. Without `button` only the card is
 * tried.
 */
const screens: Record<string, Shared> = {
  '/pagesLuckyWheel/lucky-wheel/lucky-wheel': {
    title: '云澜幸运大转盘，云豆、神券抽不停',
    shows: '抽奖次数: 3',
    asksToLogIn: true,
    button: '分享',
  },
  '/pagesRedPacket/red-packet-index/red-packet-index': {
    title: '我拆到了拼手气红包，剩下的等你来拆！',
    shows: '领取2/6个',
    asksToLogIn: true,
    button: '分享好友拆红包',
  },
  '/pagesCollectZan/collect-zan-index/collect-zan-index': {
    title: '发圈集赞，外卖券免费拿！',
    shows: '集满38个赞',
    asksToLogIn: true,
    button: '分享给好友',
  },
  '/pagesGather/list/list': {
    title: '聚优惠：好东西聚一起，一件也是优惠价',
    shows: '海南金煌芒果',
    asksToLogIn: true,
    button: '分享',
  },
  '/pagesSeckill/seckill-list/seckill-list': {
    title: '限时秒杀，手慢无',
    shows: '麒麟西瓜',
    button: '分享',
  },
  '/pagesLocalGroup/goods-list/goods-list': {
    title: '云澜人都在囤的特价团购，到店就能用',
    shows: '铜炉时光老火锅',
    button: '分享',
  },
  '/pagesBargain/bargain-goods-list': { ...task, shows: '折叠雨伞', button: '分享' },
  '/pagesBargain/bargain-task?bargain_open_id=60001': task,
  '/pagesBargain/my-bargain-list': task,
  '/pagesGroup/group-list/group-list': {
    title: '我正在拼单，多人拼，超便宜',
    shows: '牛堡三件套',
  },
  '/pagesGroup/group-success/group-success?id=870009': {
    title: '我正在拼单小炒肉双人餐，多人拼，超便宜',
    shows: '参与拼团',
    asksToLogIn: true,
  },
  '/pagesPullNew/index/index': {
    title: '我在云澜生活点外卖，送你一个新人红包',
    shows: '附近好店',
    button: '去分享',
  },
  '/pagesPartner/index/index': {
    title: '我在云澜生活边吃边赚，快来一起分享',
    shows: '附近好店',
    button: '分享赚钱',
  },
  '/pagesExchange/exchange-index/exchange-index': {
    title: '任务中心',
    shows: '完成第一笔外卖订单',
    asksToLogIn: true,
  },
  '/pagesVip/vip-detail': {
    title: '云澜会员，越用越省',
    shows: '距离下一级',
    asksToLogIn: true,
    button: '分享',
  },
  '/pagesCoupon/swell-coupon': { title: '膨胀大额神券', shows: '未膨胀' },
  '/pagesCoupon/coupon-list': { title: '这里领券下单超便宜，快来领~', shows: '附近好店' },
}

it.each(Object.entries(screens))(
  'friends who have never had the app come to %s in its zone, from a card or a poster',
  async (path, { title, shows, asksToLogIn, button }) => {
    const me = await openStarted({
      signedIn: true,
      control: { set: { 'users.20001.zone_id': 103 } },
    })
    // Gives the first cut to the sender, with no helpers and begun just now by the operator's
    // clock. The record is changed in place, so this has to happen before the screen asks for it.
    Object.assign(cuts(me.operator)[0], { uid: 20001, helpers: [], started_at: me.operator.now() })
    await me.go(path)
    const sent = await card(me)
    expect(sent.title).toBe(title)
    const ways = [sent.link]
    if (button) {
      // One of these buttons never stands still. The bar above the page has one of its own.
      const opener = me.top('.page').getByRole('button', { name: button }).last()
      await opener.click({ force: true })
      ways.push(await scanned(me))
    }

    for (const way of ways) {
      const friend = await openApp(way, { beside: me })
      if (asksToLogIn) {
        await friend.confirm('当前未登录')
        await friend.logIn('新用户')
      }
      await friend.sees(shows)
      // The friend can have this zone only from the link, since it was set for user 20001 alone.
      await expect.poll(() => friend.stored('zone_id')).toBe('103')
    }
  },
)

it('a share waits for the texts of its campaign', async () => {
  const app = await openStarted({ signedIn: true })
  const release = await app.hold('/turntable/config')
  await app.go('/pagesLuckyWheel/lucky-wheel/lucky-wheel')
  // Not awaited here: the card can't be finished before `release`, so waiting for it would never
  // end.
  const sent = card(app)
  // Makes sure that the share is already waiting when the texts are let go.
  await app.page.locator('.notice.mask').waitFor()
  release()
  expect((await sent).title).toContain('云澜幸运大转盘')
})
