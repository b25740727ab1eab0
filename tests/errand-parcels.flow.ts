/*
 * Checks how a parcel to fetch is entered, by hand or from a courier's message, and how it is
 * stored, edited and kept over a step back or a reload. The first group opens the entry screen
 * directly above another one and reads the result from the stored list `cacheExpressList`. The two
 * tests at the end go through an errand form and judge by what it shows. All of them share `app`,
 * which has to be opened before a helper is used.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { openScreen, openStarted, type App } from './app'

let app: App

const below = '/pages/user/edit-user-info/edit-user-info'
const enter = '/pages/rider/add-express'
const code = () => app.top('[placeholder=请填写取件码]')
const parcels = () => app.stored('cacheExpressList')
const submit = () => app.top('[type=submit]')

describe('a parcel to fetch', () => {
  beforeEach(async () => {
    app = await openStarted({ signedIn: true, stored: { appChooseImage: true } })
    // Gives the entry screen something to return to: a parcel counts as saved once the route is
    // `below` again.
    await app.go(below)
    await app.field('昵称').waitFor()
  })

  it('is typed and checked, saved once, and changed later', async () => {
    // The reply makes the phone digits and a picture compulsory, so the checks below can be met
    // one after the other.
    await app.control({
      force: {
        path: '/express/getPriceRule',
        times: 2,
        reply: {
          status: 1,
          data: {
            rule: [{ n: '大件', p: '6' }],
            default_mobile_last: 1,
            courier_fee_upload_img_count_limit: 2,
            open_courier_fee_upload_img: 1,
          },
        },
      },
    })
    await app.go(enter)
    await app.tap('确认添加')
    await app.sees('请选择快递站点')

    // Nothing is marked, so nothing can be confirmed by mistake.
    await app.press('快递站点')
    expect(await app.page.getByRole('button', { name: '确定' }).isDisabled()).toBe(true)
    await app.press('没有对应的快递站点？点击手动填写')
    // 63 letters without a blank, so the line has no natural place to break. The row must still
    // not be wider than its box, which a difference of 0 shows.
    const station = 'CampusEastGateStation'.repeat(3)
    await app.field('快递站点').fill(station)
    await app.tap('保存')
    const row = app.top('.row-group button').first()
    expect(await row.evaluate(row => row.scrollWidth - row.clientWidth)).toBe(0)
    await code().fill('A-1-2')
    // The blanks around the digits must be gone in the stored parcel, which holds 8866.
    await app.field('手机尾号').fill(' 8866 ')
    await app.tap('确认添加')
    await app.sees('请选择物品规格')
    await app.press('物品规格')
    await app.press('大件')
    await app.tap('确定')
    await app.tap('确认添加')
    await app.sees('请上传图片')
    await app.addPictures(await app.page.screenshot())
    // Both clicks run in one go inside the page, with no time between them to disable the button,
    // and one parcel must result.
    await submit().evaluate((button: HTMLElement) => [button.click(), button.click()])

    await expect.poll(app.route).toBe(below)
    const saved = {
      expressSitesItem: { name: station },
      pickupCode: 'A-1-2',
      mobileNumber: '8866',
      priceRuleItem: { n: '大件', p: '6' },
      imageList: [expect.stringContaining('blob:')],
    }
    expect(await parcels()).toEqual([saved])
    // Waits until this entry screen is gone, so that `code()` finds the field of the next one.
    await code().waitFor({ state: 'detached' })

    // Puts a second parcel in front, so that `index=1` means the one just saved. The edit must
    // leave index 0 as it was.
    await app.store({ cacheExpressList: [{ ...saved, imageList: [] }, ...(await parcels())] })
    await app.go(`${enter}?index=1`)
    await app.sees('编辑取件物品')
    await code().fill('B-3-4')
    await app.tap('确认保存')
    await expect.poll(app.route).toBe(below)
    expect(await parcels()).toMatchObject([
      { pickupCode: 'A-1-2' },
      { ...saved, pickupCode: 'B-3-4' },
    ])
  })

  it('is read from the courier’s message, or else typed', async () => {
    await app.go(enter)
    const read = async (message: string) => {
      await app.page.locator('textarea').fill(message)
      await app.tap('识别')
    }
    // Names neither a known station nor a code, so both hints are due.
    await read('【天天快递】包裹到了')
    await app.sees('未匹配到快递站点，请手动选择')
    await app.sees('未检测到取件码，请手动输入')
    // 鼓楼 in the text is enough to find 鼓楼快递驿站, and the code is taken without the words around it.
    await read('【中通快递】您的包裹已到鼓楼，请凭8-2-3011领取')
    await app.sees('鼓楼快递驿站')
    expect(await code().inputValue()).toBe('8-2-3011')

    await app.press('鼓楼快递驿站')
    await app.tap('确定')
    // No size is picked in this test, yet the stored parcel has the 小件 rule. A single digit passes
    // here too.
    await app.field('手机尾号').fill('1')
    await app.tap('确认添加')
    await expect.poll(app.route).toBe(below)
    expect(await parcels()).toMatchObject([
      {
        expressSitesItem: {
          id: '2',
          position: expect.stringContaining(','),
          address: '鼓楼街504号',
        },
        priceRuleItem: { n: '小件（2公斤内）' },
      },
    ])
  })

  it('can be entered without the stations, but not without the rules that price it', async () => {
    const reply = { status: 0, msg: '维护中' }
    const force = [
      { path: '/home/runExpressSitesList', reply, times: 9 },
      { path: '/express/getPriceRule', reply, times: 2 },
    ]
    await app.control({ force })
    // The list is empty, so index 7 points to no parcel, and a new one is added instead.
    await app.go(`${enter}?index=7`)
    // What fails once the dialog has been answered opens another one.
    await app.settled()
    await app.confirm('维护中')
    // The rules are refused twice, at the opening and at this retry. The stations go on failing,
    // which is why one is typed below.
    await app.press('重试')
    await app.confirm('维护中')
    await app.press('快递站点')
    await app.press('点击手动填写')
    await app.field('快递站点').fill('东门')
    await app.tap('保存')
    await code().fill('5')
    await app.field('手机尾号').fill('8866')
    await app.tap('确认添加')
    await expect
      .poll(parcels)
      .toMatchObject([{ pickupCode: '5', priceRuleItem: { p: expect.anything() } }])
  })
})

it('a parcel outlasts a wrong back until it is added, and the next one begins empty', async () => {
  app = await openScreen('/pages/rider/form?id=33', { signedIn: true })
  const add = () => app.tap('+ 添加取件物品')
  await add()
  await code().fill('8-2-3011')
  await app.page.goBack()
  await add()
  // The step back kept the draft. Only adding the parcel clears it, as the last line shows.
  expect(await code().inputValue()).toBe('8-2-3011')
  await app.press('快递站点')
  await app.press('鼓楼快递驿站')
  await app.tap('确定')
  await app.field('手机尾号').fill('8866')
  await app.tap('确认添加')
  await app.sees('8-2-3011')
  await add()
  expect(await code().inputValue()).toBe('')
})

it('a parcel outlasts a reload before and after it is added, but its pictures are gone', async () => {
  app = await openScreen('/pages/rider/form?id=33', {
    signedIn: true,
    stored: { appChooseImage: true },
  })
  const pictures = () => app.top('.parcels-field img').count()
  await app.tap('+ 添加取件物品')
  await app.press('快递站点')
  await app.press('鼓楼快递驿站')
  await app.tap('确定')
  await code().fill('8-2-3011')
  await app.field('手机尾号').fill('8866')
  await app.page.reload()
  await app.sees('鼓楼快递驿站')
  expect(await code().inputValue()).toBe('8-2-3011')
  // Added after the reload, because a picture chosen before it would be gone.
  await app.addPictures(await app.page.screenshot())
  await app.tap('确认添加')
  await app.tap('8-2-3011')
  expect(await pictures()).toBe(1)

  await app.tap('编辑物品')
  await app.sees('编辑取件物品')
  await code().fill('9-9-9')
  await app.page.reload()
  await app.sees('编辑取件物品')
  expect(await code().inputValue()).toBe('9-9-9')
  await app.tap('确认保存')
  await app.tap('9-9-9')
  // The text of the edit survived the reload, but the picture didn't: it was held under a `blob:`
  // address, which ends with its document.
  expect(await pictures()).toBe(0)
})
