import type { BrowserContextOptions } from 'playwright-core'
import { timeZone } from './clock'

/** The phone that the app is looked at on. */
export const phone: BrowserContextOptions = {
  viewport: { width: 375, height: 812 },
  deviceScaleFactor: 2,
  isMobile: true,
  hasTouch: true,
  locale: 'zh-CN',
  timezoneId: timeZone,
}
