/*
 * Opens every screen as a signed-in customer, aborting each one's first request.
 */
import { visitAll } from './visit'

visitAll({ signedIn: true }, 'lost')
