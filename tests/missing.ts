import type { Command, ForcedReply } from '../demo/protocol/control'
import type { App } from './app'

/** What a screen says, line by line, without the times, which pass. */
async function lines(app: App) {
  await app.settled()
  // What is out of sight may rest, and says nothing then.
  const page = app.top('.page')
  await page.evaluate(pane => (pane.scrollTop = 0))
  await app.settled()
  const text = await page.innerText()
  return text.split('\n').filter(line => line.trim() && !/\d:\d/.test(line))
}

/**
 * Opens a screen undisturbed, and then once more with all its requests failing as told, or only
 * those of one path. `missing` gives the lines that the second opening lacks.
 */
export async function openFailing(
  open: (control: Command) => Promise<App>,
  failure: Partial<ForcedReply>,
) {
  const usual = await open({})
  const wanted = await lines(usual)
  const paths = new Set(usual.operator.received.map(({ path }) => path))
  const app = await open({ force: [...paths].map(path => ({ path, ...failure })) })
  return {
    ...app,
    async missing() {
      const there = await lines(app)
      return wanted.filter(line => !there.includes(line))
    },
    /** The line is good again, and the customer taps each 重试. */
    async retryAll() {
      await app.control({ forget: true })
      const retry = app.top('button:has-text("重试")')
      while (await retry.count()) {
        await retry.first().click()
        await app.settled()
      }
    },
  }
}
