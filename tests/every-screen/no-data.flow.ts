/*
 * Opens every screen signed in, with null data for its first request.
 */
import { visitAll } from './visit'

visitAll({ signedIn: true }, 'answered with nothing')
