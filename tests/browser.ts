import { chromium, type Browser } from 'playwright-core'
import { inject } from 'vitest'

let running: Promise<Browser> | undefined

/** One browser serves all flows of a worker, and ends with it. */
export const browser = () => (running ??= chromium.launch(inject('launchOptions')))
