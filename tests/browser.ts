import { chromium, type Browser } from 'playwright-core'
import { inject } from 'vitest'

let running: Promise<Browser> | undefined

/** One browser serves a whole file of flows. */
export const browser = () => (running ??= chromium.launch(inject('launchOptions')))

export async function closeBrowser() {
  const closing = running
  running = undefined
  await (await closing)?.close()
}
