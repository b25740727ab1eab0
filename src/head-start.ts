/**
 * This file is bundled on its own and sends the first requests while the rest of the app is still
 * loading. To stay small it must not import Vue, the store or the dialogs.
 */
import { askOperatorEarly } from './common/start-up/early'
import { identify } from './common/start-up/identify'
import { currentUrl } from './platform/stack/history'
import { parseUrl } from './platform/stack/url'

const { query } = parseUrl(currentUrl())
identify(query)
export const asked = askOperatorEarly(query)
