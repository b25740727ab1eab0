/*
 * Checks the shops of a category and those of a group, through the names on the screen and the
 * searches behind them. The helpers read the shared `app`, so each test has to open its screen
 * before it uses them. Delays, refusals and a missing position are set up before the step that
 * meets them.
 */
import { describe, expect, it } from 'vitest'
import { openApp, openScreen, type App } from './app'

let app: App

const names = () => app.top('article h3').allInnerTexts()
const title = () => app.top('h1').innerText()
const searches = () => app.asked('/home/searchShops2')
const lastSearch = async () => (await searches()).at(-1)

describe('the shops of a category', () => {
  // Waits for a first shop. Tests whose list begins empty or late call `openScreen` themselves, as
  // this would hold them up.
  const open = async (query: string) => {
    app = await openScreen('/pages/shop/type_list' + query)
    await app.top('article').first().waitFor()
  }

  it('come page by page, and change with the category', async () => {
    await open('?tag_id=9')
    expect(await names()).toEqual(['康民大药房'])
    expect((await searches())[0]).toMatchObject({ tags: '9', page: '1' })
    // A shared link has the category's id only.
    await expect.poll(title).toBe('药店')
    // One shop leaves nothing to scroll.
    await app.sees('没有更多了')

    await app.tap('全部')
    await expect.poll(names).toHaveLength(10)
    expect(await title()).toBe('全部')
    await app.toEnd()
    await expect.poll(async () => (await names()).length).toBeGreaterThan(10)
    await app.tap('搜索商铺、商品名、菜名')
    await app.page.waitForURL(/shop\/search/)
  })

  it('lead on to all shops from a category that has no tag', async () => {
    app = await openScreen('/pages/shop/type_list?tag_id=999')
    await app.sees('暂无数据')
    await app.tap('全部')
    await expect.poll(names).toHaveLength(10)
  })

  it('are on their way while a shared link still waits for the start-up', async () => {
    const force = { path: '/customer/getSettings', delay: 4000, times: 2 }
    app = await openScreen('/pages/shop/type_list?tag_id=9&is_share=1', { control: { force } })
    await app.sees('加载中...')
    // The note is there although no search has gone out, so it stands for the wait for the
    // settings too, and not an empty list.
    expect(await searches()).toEqual([])
    await expect.poll(names).toEqual(['康民大药房'])
  })

  it('are listed by distance also where the customer refuses their position', async () => {
    await open('')
    // Requests up to here are cut off below. What remains must be exactly one, as `toMatchObject`
    // also compares the length of arrays.
    const before = (await searches()).length
    await app.tap('离我最近')
    await app.confirm('是否允许APP获取定位', '取消')
    await expect.poll(names).toHaveLength(10)
    expect((await searches()).slice(before)).toMatchObject([
      { page: '1', _sort_by: 'status asc,_geo_distance asc' },
    ])
  })

  it('follow the last tab while the position is still sought', async () => {
    await open('')
    // Calls neither of its callbacks, so the position stays sought for good. It has to be replaced
    // before the tab asks for it.
    await app.page.evaluate(() => (navigator.geolocation.getCurrentPosition = () => {}))
    await app.tap('离我最近')
    await app.confirm('是否允许APP获取定位', '继续')
    await app.sees('定位中')
    await app.tap('打折优惠')
    await expect.poll(names).toHaveLength(10)
    // The sort of the later tab must be the last one sent; the unanswered position must not hold
    // it back.
    expect((await lastSearch())?._sort_by).toContain('max_dump_rate')
  })
})

describe('the shops of a group', () => {
  const path = '/customer2/getGroupShopList'

  it('open from their code under a banner, which leads on after a login', async () => {
    app = await openApp('/rule/buyer/a1?type=shopgroup&group_mark=late-night')
    await app.sees('灯市夜烤')
    expect(await title()).toBe('深夜食堂联盟')
    await app.sees('没有更多了')
    await app.press('深夜食堂联盟')
    await app.confirm('当前未登录', '取消')
    // Refusing the login leaves the customer on the list.
    expect(app.route()).toContain('group-shop-list')
  })

  it('can be asked for again after a refusal', async () => {
    // Signed in, so that the banner leads on without a question. The retry can succeed only once
    // both refusals are used up.
    const visit = {
      signedIn: true,
      control: { force: { path, reply: { status: 0, msg: '稍后再试' }, times: 2 } },
    }
    app = await openScreen('/pages/shop/group-shop-list?group_mark=late-night', visit)
    await app.confirm('稍后再试')
    await app.tap('重试')
    await expect.poll(names).toHaveLength(5)

    await app.press('深夜食堂联盟')
    await expect.poll(app.route).toContain('/pages/shop/type_list?tag_id=5')
  })
})
