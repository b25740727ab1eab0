/*
 * Checks that the home screen recovers from refused requests. `openFailing` is given a function
 * that opens the app and the failure to apply, and `missing` then lists what the screen lacks. A
 * single refusal must leave no gap, while a lasting one must leave a way to retry that works once
 * `forget` has lifted it.
 */
import { expect, it } from 'vitest'
import type { Command } from '../demo/protocol/control'
import { openApp, type App } from './app'
import { openFailing } from './missing'

/** Without the news of what others buy, which change all the time. */
const openHome = (control: Command) =>
  openApp('', { control: { set: { 'settings.open_broadcast_unreal': 0 }, ...control } })

/**
 * So many failures outlast the app's own repeats, so the request stays lost until `forget`.
 */
const forEver = { http: 502, reply: '', times: 99 }

it('has a whole home although each request was refused once', async () => {
  const openWhole = async (control: Command) => {
    const app = await openHome(control)
    await app.downTo('附近好店')
    // The shops below it are drawn one after the other.
    await app.top('article').nth(9).waitFor()
    return app
  }
  const app = await openFailing(openWhole, { reply: { status: 0, msg: '忙' } })
  expect(await app.missing()).toEqual([])
  await app.noDialog()
})

const tapAgain = (app: App) => app.press('重试')
const comeBack = async (app: App) => {
  await app.go('/pages/user/set')
  // Waits until the other screen is really there, so that going back counts as a return to the
  // home.
  await app.sees('帮助中心')
  await app.page.goBack()
}

it.each<[path: string, way: string, mend: (app: App) => Promise<unknown>]>([
  ['/user/getDiyInfo', 'a tap', tapAgain],
  ['/user/getZoneInfo', 'coming back', comeBack],
  ['/agency/getDiyNav', 'a pull', app => app.pullDown()],
])('offers to try again where %s is lost, and is whole after %s', async (path, _, mend) => {
  const app = await openFailing(openHome, { path, ...forEver })
  // Makes sure that something is lacking at first, or the recovery below would prove nothing.
  expect(await app.missing()).not.toEqual([])
  await app.answer('取消')
  await app.top('button:has-text("重试")').first().waitFor()
  await app.control({ forget: true })
  await mend(app)
  await expect.poll(app.missing).toEqual([])
  expect(await app.top('button:has-text("重试")').count()).toBe(0)
})

it.each([
  ['errands', '/pages/tabbar/rider-index'],
  ['drive', '/pages/tabbar/drive-index'],
])('shows no takeaway of the operator "%s", whose tabs are lost', async (mode, tab) => {
  const app = await openApp('/?operator=' + mode, {
    control: { force: { path: '/agency/getDiyNav', ...forEver } },
  })
  await app.sees('没有加载出来，点击重试')
  await app.settled()
  // Splits all the text of the page into words, so the exact comparison fails on anything shown
  // beyond the failure notes, such as a shop or a default tab.
  const said = (await app.top('.page').innerText()).split(/\s+/).filter(Boolean)
  expect(said).toEqual(['没有加载出来', '重试', '没有加载出来，点击重试'])
  await app.control({ forget: true })
  await app.answer('取消')
  await app.tap('没有加载出来，点击重试')
  await expect.poll(app.route).toBe(tab)
})
