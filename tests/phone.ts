import type { BrowserContext, BrowserContextOptions } from 'playwright-core'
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

/**
 * Like a real one, the phone never finds itself at quite the same position twice: each reading is about four
 * metres from the one before. Gives the step that holds all readings until the function given back is called.
 */
export async function stray(context: BrowserContext) {
  let readings = 0
  let held = Promise.resolve()
  await context.exposeFunction('strayed', async () => {
    await held
    // On around a circle, by an angle that never leads back to where it was.
    const angle = ++readings * 2.4
    return { east: 2e-5 * Math.cos(angle), north: 2e-5 * Math.sin(angle) }
  })
  await context.addInitScript(readAstray)

  return function holdPosition() {
    let release!: () => void
    held = new Promise(resolve => (release = resolve))
    return release
  }
}

/** Runs in the page. What was held is told at once when it is let go, so that `settled` sees what follows. */
function readAstray() {
  const { geolocation } = navigator
  const read = geolocation.getCurrentPosition.bind(geolocation)
  geolocation.getCurrentPosition = (found, ...others) => {
    const tell = async (position: GeolocationPosition) => {
      const { east, north } = await Object(window).strayed()
      const astray = position.toJSON()
      astray.coords.longitude += east
      astray.coords.latitude += north
      found(astray)
    }
    read(tell, ...others)
  }
}
