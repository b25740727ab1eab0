import type { BrowserContextOptions, Page, Route } from 'playwright-core'
import { expect, onTestFinished } from 'vitest'
import { command, type Command } from '../demo/protocol/control'
import type { Operator } from '../demo/protocol/operator'
import { appId } from '../demo/protocol/settings'
import { startDemo } from '../demo/start'
import { signIn, users } from '../demo/users/records'
import { browser } from './browser'
import { shift, shiftDate } from './clock'
import { phone, stray } from './phone'
import { watchRequests } from './settled'

export interface Visit extends BrowserContextOptions {
  /** The phone's owner, 云小澜, has signed in before. */
  signedIn?: boolean
  /** What the phone has in its storage, by key. A reload doesn't put it there again. */
  stored?: Record<string, unknown>
  /** What one screen has handed to another, in a visit that goes on. */
  handed?: Record<string, unknown>
  /** What the operator is told before the page opens. */
  control?: Command
  /**
   * Lets the test put the phone's time forward (`page.clock`). Never install that clock in a running app:
   * for a moment it shows 1970, and the operator refuses a request that is signed then.
   */
  ownClock?: boolean
  /** Another phone of the same city: it shares that one's operator. */
  beside?: { url: string; operator: Operator }
}

export type App = Awaited<ReturnType<typeof openApp>>

async function freshDemo() {
  const { close, ...demo } = await startDemo()
  onTestFinished(close)
  return demo
}

/**
 * The built app on a phone of its own, with an operator of its own. Both end with the test, which fails
 * if the app has run into a fault.
 */
export async function openApp(address = '', visit: Visit = {}) {
  const { signedIn, stored, handed, control = {}, ownClock, beside, ...options } = visit
  const { operator, url } = beside ?? (await freshDemo())
  command(operator, control)

  const userInfo = signedIn && { ...signIn(operator, users(operator)[0]), login: true }
  // The app forgets everything that another edition has stored.
  const kept = (userInfo || stored || handed) && { appId, ...(userInfo && { userInfo }) }
  const values = { ...kept, ...stored, ...handed }

  const context = await (await browser()).newContext({ ...phone, ...options })
  /** A test that provokes a fault takes it out of this list. */
  const faults: string[] = []
  onTestFinished(async ({ task }) => {
    if (task.result?.state === 'fail') console.log(await whereabouts(page, operator))
    await context.close()
    expect(faults, 'faults of the app').toEqual([])
  })
  if (ownClock) await context.clock.install({ time: Date.now() })
  else await context.addInitScript(shiftDate, shift())
  const holdPosition = await stray(context)

  const page = await context.newPage()
  const settled = watchRequests(page)
  page.on('pageerror', fault => faults.push(fault.stack ?? fault.message))
  // What the app's error handler catches never becomes an error of the page.
  page.on('console', message => {
    if (message.text().startsWith('[log] error ')) faults.push(message.text())
  })
  // Before the app's first script. Playwright's `storageState` would open a page of its own for this.
  const filling = await page.addInitScript(fillStorage, [entries(values), Boolean(handed)] as const)
  await page.goto(url + address)
  await filling.dispose()

  return { page, url, operator, faults, holdPosition, ...steps(page, operator, settled) }
}

/** The app on one screen, as after a reload there. That takes half the time of coming from the home. */
export async function openScreen(route: string, visit?: Visit) {
  const app = await openApp('/#' + route, visit)
  // By then it has read its address, and a flow may go on to another.
  await app.page.waitForFunction(() => history.state)
  return app
}

/** The app once it has started, on a plain screen: for flows that `go` on from there and come back. */
export async function openStarted(visit?: Visit, address = '/') {
  const app = await openApp(address + '#/pages/user/set', visit)
  await app.page.waitForFunction(() => localStorage['tovira.tabbarList'])
  await app.top('.page > :not(.loading)').first().waitFor()
  await app.settled()
  return app
}

/**
 * The app, once it shows the home of its first zone. The operator offers signed-in customers no coupons:
 * they would come up over the home sooner or later, depending on the machine.
 */
export async function openHome({ control, ...visit }: Visit = {}) {
  const set = { 'offers.normal': [], 'offers.shop': [], ...control?.set }
  const app = await openApp('', { ...visit, control: { ...control, set } })
  await app.sees('云澜老城')
  return app
}

const entries = (values: Record<string, unknown>) =>
  Object.entries(values).map(([key, value]) => ({
    name: 'tovira.' + key,
    value: JSON.stringify(value),
  }))

/** Runs in the page. A storage that is in use stays as it is. */
function fillStorage([rows, goesOn]: readonly [ReturnType<typeof entries>, boolean]) {
  if (localStorage.length) return
  for (const { name, value } of rows) localStorage.setItem(name, value)
  if (goesOn) sessionStorage.setItem('tovira.resumes', 'true')
}

/** What was on the screen, for a flow that fails only now and then. */
async function whereabouts(page: Page, { received }: Operator) {
  const text = await page.locator('body').innerText({ timeout: 2000 }).catch(String)
  const asked = received.slice(-15).map(({ path }) => path)
  return [page.url(), text.replace(/\s+/g, ' ').slice(0, 1000), ...asked].join('\n')
}

function steps(page: Page, operator: Operator, settled: () => Promise<void>) {
  const dialog = page.locator('dialog[open]')
  const buttons = dialog.locator('button')
  const answer = (text?: string) =>
    (text ? buttons.filter({ hasText: text }) : buttons.last()).click()
  const messenger = page.frameLocator('iframe')
  /** Agrees, unless another button is named. By a key: a tap could miss while the page slides in. */
  const answerMessenger = (name?: string) =>
    (name
      ? messenger.getByRole('button', { name, exact: true })
      : messenger.locator('[type=submit]')
    ).press('Enter')
  const toEnd = (selector = '.page') =>
    page
      .locator(`.screen.top ${selector}`)
      .evaluate(pane => pane.scrollTo({ top: pane.scrollHeight, behavior: 'instant' }))

  /**
   * Decides about the next requests of a path. The handler stays: whenever Playwright takes the last one out, as
   * with its own `times`, the browser can lose what the app asks for at that moment.
   */
  const intercept = (path: string, handle: (route: Route) => Promise<void>, times = 1) =>
    page.route('**' + path, route => {
      if (times-- < 1) return route.fallback()
      // The page may have gone meanwhile.
      return handle(route).catch(() => {})
    })

  return {
    /** Steers the operator; gives what it has been asked. */
    control: async (told: Command = {}) => structuredClone(command(operator, told)),
    /** The fields of each request that has reached a path. */
    asked: async (path: string) =>
      operator.received.filter(call => call.path === path).map(({ fields }) => fields),

    intercept,
    /**
     * The operator gets the next request of a path, but its reply waits for the function given back. Unlike
     * a delay, this lasts long enough on any machine. `reply` takes the place of the operator's.
     */
    async hold(path: string, reply?: object) {
      let release!: () => void
      const released = new Promise<void>(resolve => (release = resolve))
      await intercept(path, async route => {
        const response = reply ? undefined : await route.fetch()
        await released
        await route.fulfill({ response, json: reply })
      })
      return release
    },
    /** The operator gets the next request of a path, but its reply is lost on the way. */
    loseReply: (path: string) => intercept(path, route => route.fetch().then(() => route.abort())),

    /** Requests without an answer are given up after three seconds, not after the usual 15. */
    shortenWaits: () =>
      page.evaluate(() => {
        const limit = AbortSignal.timeout
        AbortSignal.timeout = () => limit.call(AbortSignal, 3000)
      }),

    /** The path and query of the screen on top. */
    route: () => new URL(page.url()).hash.slice(1),
    /** Opens a screen over the present one. */
    go: (route: string) => page.evaluate(hash => void (location.hash = hash), route),
    /** A part of the screen on top: the covered ones are still in the page. */
    top: (selector: string) => page.locator(`.screen.top ${selector}`),

    /** Goes back at once when a text shows: a busy machine may look for it only after it has gone. */
    leaveAt: (text: string) =>
      page.waitForFunction(awaited => {
        const isThere = document.body.innerText.includes(awaited)
        if (isThere) history.back()
        return isThere
      }, text),

    /** Scrolls to the end of the screen, or of a part that scrolls by itself. */
    toEnd,
    /** Scrolls on until a text is there: the home is drawn only as far as the customer has come. */
    async downTo(text: string) {
      const goal = page.getByText(text).locator('visible=true')
      await expect.poll(async () => (await goal.count()) || toEnd()).toBeGreaterThan(0)
      await goal.first().scrollIntoViewIfNeeded()
    },
    async pullDown(selector = '.page') {
      const finger = (clientY: number) => ({ touches: [{ identifier: 0, clientX: 180, clientY }] })
      const content = page.locator(`.screen.top ${selector}`)
      // A tap on what still slides in may have scrolled the page, which is pulled from its top only.
      await content.evaluate(element => (element.scrollTop = 0))
      await content.dispatchEvent('touchstart', finger(200))
      await content.dispatchEvent('touchmove', finger(400))
      await content.dispatchEvent('touchend')
    },

    /** Taps what shows just this text. */
    tap: (text: string) =>
      page.getByText(text, { exact: true }).locator('visible=true').last().click(),
    /** Taps the button whose name holds a text; a card's name is its picture's. */
    press: (name: string) =>
      page.getByRole('button', { name }).locator('visible=true').last().click(),
    /** The text field of a form row, by the row's name. */
    field: (name: string) => page.getByRole('textbox', { name }).locator('visible=true').last(),
    /** Has the open form for an address read one from a pasted text. */
    async pasteAddress() {
      await page
        .locator('.screen.top textarea')
        .fill('欧阳小雨 13812345678 云澜大学北门宿舍 6栋302')
      for (const text of ['识别', '江南省云澜市书院区松风路633号'])
        await page.getByText(text, { exact: true }).locator('visible=true').last().click()
    },
    /** Finds a place on the open map, and takes it. The map still covers the screen while it fades. */
    async choosePlace(word: string) {
      await page.getByPlaceholder('搜索小区、写字楼、学校').fill(word)
      await page.locator('.picker .place', { hasText: word }).first().click()
      await page.locator('.picker .confirm').click()
      await page.locator('.picker').waitFor({ state: 'detached' })
    },
    /** Picks pictures for a form, on a phone that has allowed it (`appChooseImage`). */
    async addPictures(...buffers: Buffer[]) {
      const chooser = page.waitForEvent('filechooser')
      await page.getByRole('button', { name: '添加图片' }).locator('visible=true').last().click()
      const files = buffers.map(buffer => ({ name: 'a.png', mimeType: 'image/png', buffer }))
      await (await chooser).setFiles(files)
    },
    /** The customer looks at another app meanwhile, or puts the phone away. */
    async lookAway(meanwhile?: () => unknown) {
      const turn = (state: string) =>
        page.evaluate(value => {
          Object.defineProperty(document, 'visibilityState', { configurable: true, value })
          document.dispatchEvent(new Event('visibilitychange'))
        }, state)
      await turn('hidden')
      await meanwhile?.()
      await turn('visible')
    },
    /** Time goes by for the phone and the operator alike, by this many seconds. */
    async later(seconds: number) {
      command(operator, { clock: seconds })
      await page.evaluate(shiftDate, seconds * 1000)
    },
    /** The customer's own pause, such as a long press. To wait for the app, there is `settled`. */
    linger: (milliseconds: number) => page.waitForTimeout(milliseconds),
    sees: (text: string) => page.getByText(text).locator('visible=true').first().waitFor(),
    /** Waits for the text of all that a selector finds, without its spaces: `shown('.sum').toBe('¥5')`. */
    shown: (selector: string) =>
      expect.poll(async () =>
        (await page.locator(selector).allInnerTexts()).join().replace(/\s/g, ''),
      ),

    settled,
    /** The app has come to rest without telling or asking anything in a dialog. */
    async noDialog() {
      await settled()
      expect(await dialog.allInnerTexts()).toEqual([])
    },
    /** The text of the open dialog. */
    dialog: () => dialog.innerText(),
    /** Taps a button of the open dialog: the main one, unless another is named. */
    answer,
    /** Opens the app once more, after the visit has ended. A reload goes on with it. */
    async revisit() {
      const address = page.url()
      await page.goto(new URL('/icon.svg', address).href)
      await page.evaluate(() => sessionStorage.clear())
      await page.goto(address)
    },
    /** Waits for the dialog that says this, and answers it. */
    async confirm(text: string, button?: string) {
      await expect.poll(() => dialog.innerText()).toContain(text)
      await answer(button)
    },
    /** The page of the messenger or of Alipay, which opens over the app. */
    messenger,
    answerMessenger,
    /** Signs in on the login screen, as somebody whom the messenger knows. */
    async logIn(person = '云小澜') {
      await page.getByRole('button', { name: '立即登录' }).last().click()
      await page.getByRole('button', { name: '同意并继续' }).click()
      await messenger.getByRole('radio', { name: person }).press('Space')
      await answerMessenger('允许')
    },

    /**
     * A stored value. As for the app, one that is not there is an empty text. Ids are texts here, however the
     * operator has written them.
     */
    async stored(key: string) {
      const text = await page.evaluate(
        name => (sessionStorage[name] ?? localStorage[name]) || '""',
        'tovira.' + key,
      )
      return JSON.parse(text, (name, value) =>
        typeof value === 'number' && /(^|_)id$|Id$/.test(name || key) ? String(value) : value,
      )
    },
    /**
     * Stores values: what the tab has of its own there, and the rest as another tab of the browser would.
     * The open app follows some.
     */
    store: (values: Record<string, unknown>) =>
      page.evaluate(rows => {
        for (const { name, value } of rows) {
          const area = name in sessionStorage ? sessionStorage : localStorage
          area.setItem(name, value)
          dispatchEvent(new StorageEvent('storage', { key: name }))
        }
      }, entries(values)),
  }
}
