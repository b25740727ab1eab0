import type { Route } from 'playwright-core'
import type { App } from '../app'

export interface Step {
  name: string
  /** Whether it can be done now. */
  when?: () => boolean
  do: () => Promise<unknown>
}

/** What a customer may do, and what holds whenever the app has come to rest. */
export interface Walk {
  app: App
  steps: readonly Step[]
  /** What may happen on the line meanwhile. */
  troubles: readonly Step[]
  holds: () => Promise<unknown>
  /** Sends what is shown. */
  end?: () => Promise<unknown>
}

export type Dice = ReturnType<typeof dice>

/** Falls the same way each time for a seed. */
export function dice(seed: number) {
  let state = seed * 7919
  /** At least 0 and less than 1. */
  function next() {
    state = (state + 0x6d2b79f5) | 0
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32
  }
  /** What was picked so far. */
  const trail: string[] = []
  return {
    trail,
    oneIn: (times: number) => next() * times < 1,
    pick<Option extends string | { name: string }>(options: readonly Option[]): Option {
      const option = options[Math.floor(next() * options.length)]
      trail.push(typeof option === 'string' ? option : option.name)
      return option
    },
  }
}

async function comeLate(route: Route) {
  const response = await route.fetch()
  await new Promise(resolve => setTimeout(resolve, 1000))
  await route.fulfill({ response })
}

/** What can happen to the next request of a path. A whole folder can also be slow for a while. */
export function troubles(
  { control, intercept, loseReply }: App,
  kinds: string[],
  path: string,
): Step[] {
  const steps = [
    { name: 'late', do: () => intercept(path, comeLate) },
    { name: 'slow', do: () => intercept(path, comeLate, 8) },
    { name: 'refused', do: () => control({ force: { path, http: 502, times: 2 } }) },
    { name: 'lost', do: () => loseReply(path) },
  ]
  return steps
    .filter(({ name }) => kinds.includes(name))
    .map(step => ({ ...step, name: `(${path} ${step.name})` }))
}

export async function take(walk: Walk, { pick, oneIn, trail }: Dice, count: number) {
  const { app, steps, holds, end } = walk
  const { page, settled } = app
  // What a failed request leaves on the screen: a dialog, or a part that can be loaded once more. The errand's form also
  // tells of a new place of the phone.
  const news = page.locator('dialog[open]').filter({ hasText: /复制给开发人员|您的位置有变化/ })
  const told = news.getByRole('button').first()
  const failed = page.locator('.screen.top').getByText('重试').locator('visible=true').first()
  // One dialog can follow another.
  for (const button of [told, failed])
    await page.addLocatorHandler(button, () => button.dispatchEvent('click'), { noWaitAfter: true })

  async function rest() {
    await settled()
    while ((await told.count()) || (await failed.count())) {
      // Any step answers them first.
      await page.locator('body').hover({ trial: true })
      await settled()
    }
    await holds()
  }

  /** The screen that was left slides out. */
  const gone = () => page.locator('.screen.top').nth(1).waitFor({ state: 'detached' })

  for (let taken = 0; taken < count; taken++) {
    await gone()
    if (oneIn(3)) await pick(walk.troubles).do()
    await pick(steps.filter(({ when }) => !when || when())).do()
    // Some customers wait for nothing.
    if (oneIn(2)) trail.push('at once')
    else await rest()
  }
  await app.control({ forget: true })
  // Without any handler, Playwright lets go of the line, and what the app asks for at that moment is lost.
  await page.context().route('nothing', () => {})
  await page.unrouteAll({ behavior: 'wait' })
  await rest()
  await end?.()
}
