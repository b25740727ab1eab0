/*
 * Hands visitAll an empty object and 'answered', and does nothing else.
 */
import { visitAll } from './visit'

visitAll({}, 'answered')
