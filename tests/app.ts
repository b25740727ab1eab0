import { chromium, type Browser, type BrowserContextOptions, type Page } from 'playwright-core'
import { afterAll, beforeAll } from 'vitest'
import type { Command } from '../demo/protocol/control'
import type { Operator } from '../demo/protocol/operator'
import { appId } from '../demo/protocol/settings'
import { startDemo } from '../demo/start'
import { signIn, users } from '../demo/users/records'
import { findChromium } from './chromium'
import { shift, shiftDate } from './clock'
import { phone } from './phone'

let browser: Browser

/** One browser for a file of flows. */
export function useBrowser() {
  beforeAll(async () => {
    browser = await chromium.launch({ executablePath: findChromium() })
  })
  afterAll(() => browser.close())
}

export interface App {
  page: Page
  url: string
  operator: Operator
  /** Steers the demo operator; gives what it has been asked. */
  control: (command?: Command) => Promise<{ received: { path: string; fields: Fields }[] }>
  /** Taps what shows a text. */
  tap: (text: string) => Promise<void>
  sees: (text: string) => Promise<void>
  /** The text of the open dialog. */
  dialog: () => Promise<string>
  close: () => Promise<void>
}

type Fields = Record<string, string>

interface Phone extends BrowserContextOptions {
  /** Its owner, 云小澜, has signed in before. */
  signedIn?: boolean
  /**
   * Lets the test put the phone's time forward (`page.clock`). Never install that clock in a running app:
   * for a moment it shows 1970, and the operator refuses a request that is signed then.
   */
  ownClock?: boolean
}

/** The built app on a phone of its own, with an operator of its own. */
export async function openApp(
  address = '',
  { signedIn, ownClock, ...options }: Phone = {},
): Promise<App> {
  const demo = await startDemo()
  const context = await browser.newContext({ ...phone, ...options })
  if (ownClock) await context.clock.install({ time: Date.now() })
  else await context.addInitScript(shiftDate, shift())
  if (signedIn) {
    const userInfo = { ...signIn(demo.operator, users(demo.operator)[0]), login: true }
    // The app forgets everything that another edition has stored.
    await context.addInitScript(
      stored => {
        for (const [key, value] of Object.entries(stored)) {
          localStorage['tovira.' + key] ??= JSON.stringify(value)
        }
      },
      { appId, userInfo },
    )
  }
  const page = await context.newPage()
  const faults: Error[] = []
  page.on('pageerror', fault => faults.push(fault))
  await page.goto(demo.url + address)

  return {
    page,
    url: demo.url,
    operator: demo.operator,
    async control(command = {}) {
      const response = await fetch(demo.url + '/demo/control', {
        method: 'POST',
        headers: { 'content-type': 'application/json' },
        body: JSON.stringify(command),
      })
      return (await response.json()) as { received: { path: string; fields: Fields }[] }
    },
    tap: text => page.getByText(text, { exact: true }).locator('visible=true').last().click(),
    sees: text => page.getByText(text).locator('visible=true').first().waitFor(),
    dialog: () => page.locator('dialog[open]').innerText(),
    async close() {
      await context.close()
      await demo.close()
      if (faults.length) throw faults[0]
    },
  }
}
