// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { knownAnswer } from './fixture'
import { modals, notice, showLoading } from '@/platform/dialog/dialog'
import { runMode } from '@/platform/run-mode'
import { clearData, getData, saveData } from '@/platform/storage'
import { vedarava } from '@/platform/vedarava'
import { systemService } from '@/settings'
import { useStore } from '@/store'
import { getCCHeader } from './cc-header'
import { askToLogin, onLoginExpired } from './reports'
import { after, ask as askAt, post as postTo, SignedOut, StepEnded, unasked } from './service'
import { quiet } from './reading'
import { withId } from './shapes'
import { encrypt, type Fields } from './signJiami'

/** Typed to take any path without a shape, even a path that requires one in the app. */
const post = postTo<string>
const ask = askAt<string>

/**
 * Each call gets a `Response` of its own, because a body can be read only once. Calling `answer`
 * again in the same case changes the reply for later calls.
 */
const answer = (body: unknown, init: ResponseInit = {}) =>
  vi.spyOn(globalThis, 'fetch').mockImplementation(async () => {
    const text = typeof body === 'string' ? body : JSON.stringify(body)
    // `transmit` computes `differenceTime` from `dateutc`, so an answer with a good status moves
    // the stored clock. `init` can set a status without losing this header.
    return new Response(text, { headers: { dateutc: '1700000000' }, ...init })
  })

const sent = () => {
  const [url, { headers, body }] = vi.mocked(fetch).mock.calls[0] as [string, RequestInit]
  return {
    url,
    headers: headers as Record<string, string>,
    fields: Object.fromEntries(body as URLSearchParams),
  }
}

const dialogs = () => modals.value.map(modal => modal.content)

let log: ReturnType<typeof vi.spyOn>

beforeEach(() => {
  log = vi.spyOn(vedarava, 'log').mockImplementation(() => {})
})
afterEach(() => {
  vi.restoreAllMocks()
  modals.value = []
  // A case that ends with the login question open leaves `showTokenLose` set, and `askToLogin`
  // would then stay silent in the next case.
  clearData()
  runMode.IS_BETA = 0
})

describe('signature', () => {
  it('gives the answer that the operator knows', () => {
    Object.assign(systemService, { signSuffix: knownAnswer.signSuffix })
    // `encrypt` writes into the fields it is given, as the next case shows, so it gets a copy and
    // `knownAnswer` stays as it is.
    expect(encrypt('', { ...knownAnswer.fields } as unknown as Fields, knownAnswer.version)).toBe(
      knownAnswer.sign,
    )
  })

  it('signs and sends the same words for what has no value', () => {
    const fields = {
      timestamp: 1,
      a: undefined,
      list: [1, null, 'x'],
      'fees[0]': 2,
      none: null,
    }
    // `fees[0]` and `none` are missing here, so equal signatures show that they aren't signed. An
    // undefined field is signed as a word, and so is a null within a list.
    const same = { timestamp: 1, a: 'undefined', list: '1,undefined,x' }
    expect(encrypt('', fields, 'v')).toBe(encrypt('', same, 'v'))
    expect(fields.a).toBe('undefined')
    expect(encrypt('', { a: 1 }, 'v')).toBe('')
  })

  it('hides the time between two numbers', () => {
    const value = getCCHeader('1700000000')
    // The first two digits and the last four are the random numbers, and this undoes their part in
    // the sum. In `knownAnswer.uSign`, 703135956 - 3141592 - 42 + 5678 gives 700000000, the
    // timestamp less 1000000000.
    const time = Number(value.slice(2, -4)) - systemService.signAddend
    expect(time - Number(value.slice(0, 2)) + Number(value.slice(-4))).toBe(700000000)
  })
})

describe('a request', () => {
  it('carries the zone, the token and the time of the server', async () => {
    answer({ status: 1 })
    saveData('userInfo', { login: true, token: 'secret' })
    saveData('zone_id', 7)
    // The request is stamped with this offset, and the reply then replaces it with one computed
    // from `dateutc`. The two closing checks therefore see different offsets. A precision of -1
    // lets each be almost five seconds out.
    saveData('differenceTime', 1000)
    await post('/x', { mark: 'mine', page: 2 }, { zone_id: 9, apiHeader: '/guest' })
    const { url, headers, fields } = sent()
    expect(url).toMatch(/\/guest\/x$/)
    expect(headers).toMatchObject({ 'VY-Token': 'secret', 'KT-Zone': '9', 'VY-Source': '0' })
    expect(fields).toMatchObject({ mark: '', page: '2' })
    expect(Number(fields.timestamp) - Date.now() / 1000).toBeCloseTo(1000, -1)
    expect(Number(getData('differenceTime')) + Date.now() / 1000).toBeCloseTo(1700000000, -1)
  })
})

describe('what the customer reads', () => {
  const html = '<!DOCTYPE html><title>502</title>'
  const failed = '/order/all请求错误啦，请将信息复制给开发人员查看'

  // The last column counts log entries. A refusal with status 0 is logged even where its path is
  // silent, but an unknown code only where it calls for a dialog. Broken JSON reaches
  // `reportReply` as plain text and `null` as `{}`; neither has a status, so both are treated as
  // unknown codes.
  it.each([
    ['refusal', '/order/all', { status: 0, msg: '不行' }, '(UID：5) /order/all\n\r 不行', 1],
    ['refusal of a tap', '/turntable/draw', { status: 0, msg: '不行' }, '不行', 1],
    ['refusal, silent', '/home/getSlides', { status: 0, msg: '不行' }, undefined, 1],
    ['code of a screen', '/order/complex', { status: -203 }, undefined, 0],
    [
      'unknown code',
      '/order/complex',
      { status: -201, msg: '满了，请致电13800001111' },
      '(UID：5) /order/complex "满了，请致电13800001111"',
      1,
    ],
    ['unknown code, silent', '/home/getSlides', { status: -7, msg: '?' }, undefined, 0],
    ['web page', '/order/all', html, failed, 1],
    ['broken JSON', '/order/all', '{"status":1', '(UID：5) /order/all "{\\"status\\":1"', 1],
    ['nothing', '/order/all', 'null', '(UID：5) /order/all {}', 1],
    ['refusal without words', '/order/all', { status: 0 }, '(UID：5) /order/all\n\r ', 1],
  ])('%s', async (_, path, body, dialog, entries) => {
    answer(body)
    useStore().userInfo = { uid: 5 }
    showLoading('', true)
    await post(path)
    expect(dialogs()).toEqual(dialog === undefined ? [] : [dialog])
    expect(log).toHaveBeenCalledTimes(entries)
    if (dialog) expect(notice.value).toBeUndefined()
  })

  it('tells testers more', async () => {
    answer({ status: 0, msg: '不行' })
    // Beta mode switches off the short form for `briefMessageEndpoints`, so the path is shown
    // again. It has no prefix, because no uid is set here.
    runMode.IS_BETA = 1
    await post('/turntable/draw')
    expect(dialogs()).toEqual(['/turntable/draw\n\r 不行'])
  })

  it.each([
    ['a fault of the server', () => answer('', { status: 502 }), '服务器开小差了'],
    [
      'no line',
      () => vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('x')),
      '请求错误啦',
    ],
  ])('%s ends the step of whoever asked', async (_, prepare, words) => {
    prepare()
    showLoading('', true)
    await expect(post('/order/all')).rejects.toBeInstanceOf(StepEnded)
    expect(dialogs()[0]).toContain(words)
    expect(notice.value).toBeUndefined()
    // The step ends again, although the dialog that is still open keeps the second failure from
    // being shown.
    await expect(post('/order/all', {}, { repeats: true })).rejects.toBeInstanceOf(StepEnded)
    expect(dialogs()).toHaveLength(1)
  })

  it('hears of a refusal once where a call repeats', async () => {
    answer({ status: 0, msg: '不行' })
    for (let turn = 0; turn < 3; turn++) await post('/order/all', {}, { repeats: true })
    expect(dialogs()).toHaveLength(1)
    expect(log).toHaveBeenCalledTimes(3)
  })

  it.each([
    ['a lost line', () => vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('x'))],
    ['a club that is gone', () => answer({ status: 0, msg: '社团不存在' })],
  ])('hears once of %s, until it makes something else fail', async (_, prepare) => {
    prepare()
    // This `ask` hides the outer one and uses `post`, so no call is tried twice. `allSettled` is
    // needed because a lost line rejects, while a refusal resolves.
    const ask = () => Promise.allSettled(['/club/detail', '/club/members'].map(path => post(path)))
    await ask()
    expect(dialogs()).toHaveLength(1)
    modals.value[0].close({ confirm: false })
    await ask()
    expect(dialogs()).toHaveLength(1)

    // The earlier dialog is still open, but its content doesn't end with these words, so one more
    // opens for both calls together.
    answer({ status: 0, msg: '系统维护' })
    await ask()
    expect(dialogs()).toHaveLength(2)
  })

  const timeOut = () => {
    // The signal is aborted from the start, while `fetch` fails with a plain `AbortError`. Only
    // the check of `signal.aborted` in `transmit` can tell that this is a timeout.
    vi.spyOn(AbortSignal, 'timeout').mockReturnValue(AbortSignal.abort())
    vi.spyOn(globalThis, 'fetch').mockRejectedValue(new DOMException('', 'AbortError'))
  }

  it('hears once that the start has timed out, and the app starts anew', async () => {
    timeOut()
    const alert = vi.fn()
    vi.stubGlobal('alert', alert)
    const reload = vi.spyOn(location, 'reload').mockImplementation(() => {})
    // `startsAnew` stays true once it is set, so no later case in this file can see the alert.
    await Promise.allSettled([post('/customer/getSettings'), post('/user/getZoneInfo')])
    expect(alert).toHaveBeenCalledExactlyOnceWith('接口超时！')
    expect(reload).toHaveBeenCalledOnce()
    expect(log).not.toHaveBeenCalled()
  })

  // The app can start without the first path, and the second is a repeated call, so neither
  // timeout reloads the app.
  it.each([
    ['/home/getSlides', {}],
    ['/agency/getDiyNav', { repeats: true }],
  ])('says nothing of a time-out of %s %j, which ends review mode', async (path, options) => {
    timeOut()
    useStore().setIsAudit(true)
    await expect(post(path, {}, options)).rejects.toMatchObject({
      reason: { errMsg: 'request:fail timeout' },
    })
    expect(dialogs()).toEqual([])
    expect(useStore().isAudit).toBe(false)
  })
})

describe('a question', () => {
  const yes = { status: 1, msg: '', data: 'yes' }

  it.each<[string, () => void]>([
    ['a refusal', () => answer({ status: 0, msg: '忙' })],
    ['a fault of the server', () => answer('', { status: 502 })],
    ['a lost line', () => vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('x'))],
  ])('is asked once more after %s, and nobody hears of that', async (_, prepare) => {
    prepare()
    const reply = ask('/order/all')
    // The reply has to change after the first try has gone out, or that try would succeed itself
    // and nothing would be repeated.
    await vi.waitFor(() => expect(fetch).toHaveBeenCalledOnce())
    answer(yes)
    expect(await reply).toEqual(yes)
    expect(dialogs()).toEqual([])
  })

  it('is given up after the second failure, which is told, as is one that changes something', async () => {
    answer({ status: 0, msg: '忙' })
    expect(await ask('/order/all')).toMatchObject({ status: 0 })
    expect(fetch).toHaveBeenCalledTimes(2)
    expect(dialogs()).toHaveLength(1)
    await post('/order/cancel')
    expect(fetch).toHaveBeenCalledTimes(3)
  })

  it.each([
    ['a refusal', { status: 0, msg: '忙' }],
    ['an expired login', { status: -1, msg: '' }],
  ])('that nobody has asked says nothing of %s', async (_, body) => {
    saveData('userInfo', { login: true, token: 'old' })
    answer(body)
    const late = after(
      async () => {},
      () => ask('/order/all'),
    )
    await Promise.allSettled([unasked(() => ask('/order/all')), unasked(late)])
    expect(dialogs()).toEqual([])
    // The same call made outside `unasked` does open a dialog, so the silence above comes from
    // `unasked` and ends with it.
    await ask('/order/all').catch(() => {})
    expect(dialogs()).toHaveLength(1)
  })
})

it.each([
  ['ends the step with a dialog', '/home/getShopInfo', withId, 'ended', 1],
  ['is a refusal without words for a quiet call', '/home/getShopInfo', quiet(withId), 0, 0],
  ['and for one on the silent list', '/order/calculate_price', withId, 0, 0],
] as const)('a yes with data of another shape %s', async (_, path, shape, outcome, told) => {
  // The list has an entry because `isEmpty` takes `[]` for an empty record, which some shapes
  // accept.
  answer({ status: 1, msg: 'ok', data: [null] })
  const reply = await postTo(path, {}, { shape }).catch(error => error)
  expect(reply instanceof StepEnded ? 'ended' : reply.status).toBe(outcome)
  expect(dialogs()).toHaveLength(told)
  expect(log).toHaveBeenCalledOnce()
})

describe('an expired login', () => {
  const refused = (path: string) => expect(post(path)).rejects.toBeInstanceOf(SignedOut)

  it('is asked about once, however many calls find out', async () => {
    const expired = vi.fn()
    onLoginExpired(expired)
    answer({ status: -1, msg: '' })
    saveData('userInfo', { token: 'old' })
    // The first reply sets `showTokenLose` before it waits for the dialog, so the other calls
    // return without opening one. As the server's message is empty, the dialog falls back to its
    // own words.
    await Promise.all(['/a', '/b', '/c'].map(refused))
    // So does a screen that reports a silent endpoint's refusal itself.
    askToLogin('')
    expect(dialogs()).toEqual(['登录失效，请重新登录'])

    modals.value[0].close({ confirm: true })
    await vi.waitFor(() => expect(expired).toHaveBeenCalledOnce())
    // Closing the dialog has cleared `showTokenLose`, so this refusal asks again, and the one
    // dialog counted is a new one.
    await refused('/a')
    expect(dialogs()).toHaveLength(1)
  })

  it.each([
    ['whose login it was', 'old', 1],
    ['but not a visitor', '', 0],
  ])('is told by a silent endpoint too: to the customer %s', async (_, token, told) => {
    answer({ status: -1, msg: '' })
    saveData('userInfo', { token })
    // `SignedOut` is thrown either way. The token in the request's header decides only whether a
    // silent endpoint opens the dialog.
    await refused('/run/calculate_price')
    expect(dialogs()).toHaveLength(told)
  })

  it('is no word for a visitor, who is asked to log in', async () => {
    answer({ status: -1, msg: '登录失效，请重新登录' })
    await refused('/a')
    expect(dialogs()).toEqual(['当前未登录，请点击登录'])
  })

  it('is not asked about while a token is renewed', async () => {
    answer({ status: -1 })
    saveData('changeToken', true)
    await refused('/a')
    expect(dialogs()).toEqual([])
  })

  it('signs nobody out who has logged in while the question was open', async () => {
    const expired = vi.fn()
    onLoginExpired(expired)
    answer({ status: -1 })
    saveData('userInfo', { token: 'old' })
    await refused('/a')
    saveData('userInfo', { token: 'new' })
    modals.value[0].close({ confirm: true })
    // `askToLogin` clears this flag and compares the tokens without waiting in between. Once it is
    // false, the handler has either run or won't run for this dialog.
    await vi.waitFor(() => expect(getData('showTokenLose')).toBe(false))
    expect(expired).not.toHaveBeenCalled()
  })

  it('is not asked about when the customer has logged in anew meanwhile', async () => {
    answer({ status: -1 })
    saveData('userInfo', { login: true, token: 'old' })
    // Not awaited yet, so that the request leaves with the old token and its reply comes when the
    // new one is stored. `isPresent` then finds that the two differ.
    const late = refused('/a')
    saveData('userInfo', { login: true, token: 'new' })
    await late
    expect(dialogs()).toEqual([])
  })
})

it('keeps secrets out of the log, the dialogs and the clipboard', async () => {
  log.mockRestore()
  const logged = vi.spyOn(console, 'info').mockImplementation(() => {})
  const copied = vi.spyOn(navigator.clipboard, 'writeText').mockResolvedValue()
  saveData('userInfo', { login: true, token: 'tok1' })
  // Private data stands under telling names, as a number, inside a JSON text and in the middle of
  // a sentence, so masking by field name alone wouldn't pass.
  const data = {
    token: 'tok2',
    orders: [{ fetch_phone: 13800001111, params: '{"link":"13800002222"}', id: '20241226000123' }],
    note: '身份证33010619900307123x，收款账号zhou.jiang@example.com不存在',
    payee: { alipay_account: 'zhou@pay', pay_image: '/qr-code.png' },
  }

  answer({ status: -7, data })
  await post('/login/account', { password: 'pw3', code: 'code4', id_card: 'card5' })
  // Without its last brace the reply is no valid JSON and stays a text, here with escaped slashes.
  // Masking has to work on that as well as on records.
  answer(JSON.stringify({ status: 1, data }).slice(0, -1).replaceAll('/', '\\/'))
  await post('/order/all')
  answer({ status: 0, msg: '不行' })
  await post('/my/createEnter', {
    ...{ phone: 'phone6', emergency_phone: 'phone6', driver_license_no: 'licence7' },
    ...{ real_name: '周大江', emergency_name: '周小河' },
    ...{ id_card_image_front: '/photo8.png', driver_license_back: '/photo8.png' },
    ...{ alipay_account: 'zhou@pay', pay_image: '/qr-code.png', remark: '微信小周' },
    ...{ account: 'zhou@pay', realname: '周大江', remarks: '微信小周' },
  })
  answer({ data }, { status: 500 })
  await post('/login/app', { json: 'auth6' }).catch(() => {})
  // Read before the dialog is closed, which takes it off the list. Each of the four answers above
  // has opened one dialog, so index 3 is the server error, whose dialog offers to copy the
  // details.
  const shown = dialogs()
  modals.value[3].close({ confirm: true })
  await vi.waitFor(() => expect(copied).toHaveBeenCalled())

  const written = JSON.stringify([logged.mock.calls, shown, copied.mock.calls])
  // Masking must not go too far: an order id of fourteen digits has to stay readable.
  expect(written).toContain('20241226000123')
  // No short numbers, as the random digits of a request hold any of them now and then.
  expect(written).not.toMatch(
    /tok1|tok2|1380000\d{4}|19900307|pw3|code4|card5|auth6|phone6|licence7|photo8|zhou|jiang|qr-code|周/,
  )
})
