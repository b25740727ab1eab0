import { beforeEach } from 'vitest'
import { beginAfternoon } from './clock'

// On a slow machine a file takes so long that a flash sale would be over before its last flows.
beforeEach(beginAfternoon)
