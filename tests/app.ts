import { chromium, type Browser, type BrowserContextOptions, type Page } from 'playwright-core'
import { afterAll, beforeAll } from 'vitest'
import type { Command } from '../demo/protocol/control'
import { startDemo } from '../demo/start'
import { findChromium } from './chromium'

const phone: BrowserContextOptions = {
  viewport: { width: 375, height: 812 },
  deviceScaleFactor: 2,
  isMobile: true,
  hasTouch: true,
  locale: 'zh-CN',
  timezoneId: 'Asia/Shanghai',
}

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

/** The built app on a phone of its own, with an operator of its own. */
export async function openApp(address = '', options: BrowserContextOptions = {}): Promise<App> {
  const demo = await startDemo()
  const context = await browser.newContext({ ...phone, ...options })
  const page = await context.newPage()
  const faults: Error[] = []
  page.on('pageerror', fault => faults.push(fault))
  await page.goto(demo.url + address)

  return {
    page,
    url: demo.url,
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
