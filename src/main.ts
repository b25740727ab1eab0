import { asked } from './head-start'
import { createApp } from 'vue'
import App from './App.vue'
import { StepEnded } from './api/service'
import { pause } from './common/action'
import { firstTab } from './common/fun'
import { launch, offerRetry, waitForStart } from './common/start-up'
import { followBackButton } from './platform/device/back-button'
import { closeLaunchScreen } from './platform/device/launch-screen'
import { followStatusBar } from './platform/device/status-bar'
import { events } from './platform/events'
import { currentUrl } from './platform/stack/history'
import { start } from './platform/stack/stack'
import { parseUrl } from './platform/stack/url'
import { vedarava } from './platform/vedarava'
import { loadScreen } from './screens'
import './styles/index.css'

const app = createApp(App)

/** A step that ended early was explained to the customer already; anything else is a fault of ours. */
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
  // Read anew: the customer may have stepped back while the app was loading.
  const { path, query } = parseUrl(currentUrl())
  launch({ query })
  events.on('start_failed', offerRetry)

  let started = waitForStart(path, query)
  start({
    load: async (screen, values) => {
      await started?.finally(() => (started = undefined))
      return loadScreen(screen, values)
    },
    beforeRelaunch: () => events.all.delete('start_index'),
    firstScreen: firstTab,
  })
  followStatusBar()
  followBackButton()
  app.mount('#app')
  closeLaunchScreen()

  if (matchMedia('(any-pointer: fine)').matches) import('./platform/mouse')
}

// On a first visit the zone's questions follow an answer that is nearly there: let them leave first.
Promise.race([asked, pause(80)]).then(open)
