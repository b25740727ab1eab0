import { asked } from './head-start'
import { createApp } from 'vue'
import App from './App.vue'
import { StepEnded } from './api/service'
import { pause } from './common/action'
import { firstTab, getData } from './common/fun'
import { followOtherCustomers } from './common/session'
import { launch, offerRetry, openedBy, waitForStart } from './common/start-up'
import { followBackButton } from './platform/device/back-button'
import { preventFieldZoom } from './platform/device/field-zoom'
import { closeLaunchScreen } from './platform/device/launch-screen'
import { followStatusBar } from './platform/device/status-bar'
import { events } from './platform/events'
import { mountBeneath } from './platform/outline'
import { markPictures } from './platform/pictures'
import { breath } from './platform/quiet'
import { currentUrl } from './platform/stack/history'
import { start } from './platform/stack/stack'
import { parseUrl } from './platform/stack/url'
import { followOtherTabs } from './platform/storage'
import { vedarava } from './platform/vedarava'
import { loadScreen } from './screens'
import './styles/index.css'

const app = createApp(App)

/** A `StepEnded` has been explained to the customer already; any other error is a bug and is logged. */
const report = (error: unknown) => {
  if (error instanceof StepEnded) return
  console.error(error)
  vedarava.log('error', {
    message: String(error),
    stack: error instanceof Error ? error.stack : '',
  })
}
app.config.errorHandler = report
addEventListener('unhandledrejection', event => {
  event.preventDefault()
  report(event.reason)
})

function open() {
  // The address is read again because the customer may have gone back while the app was loading.
  const { path, query } = parseUrl(currentUrl())
  launch({ query, ...openedBy() })
  events.on('start_failed', offerRetry)

  // The home is drawn after the app, not in one go with it.
  let started: Promise<unknown> | undefined = waitForStart(path, query) ?? breath()
  start({
    load: async (screen, values) => {
      await started?.finally(() => (started = undefined))
      return loadScreen(screen, values)
    },
    beforeRelaunch: () => events.all.delete('start_index'),
    firstScreen: firstTab,
  })
  markPictures()
  preventFieldZoom()
  followStatusBar()
  followBackButton()
  followOtherCustomers()
  followOtherTabs('userInfo', 'isAudit', 'shoppingCart', 'awaitedPayments')
  mountBeneath(app.mount, document.getElementById('app')!)
  closeLaunchScreen()

  if (getData('placedOrder')) import('./modules/placed-order').then(all => all.tellOfPlacedOrder())
  import('./platform/double-tap')
  if (matchMedia('(any-pointer: fine)').matches) import('./platform/mouse')
}

// On a first visit the zone's requests wait for the operator's reply. A short pause lets them go
// out before mounting the app blocks the main thread.
Promise.race([asked, pause(80)])
  .then(breath)
  .then(open)
