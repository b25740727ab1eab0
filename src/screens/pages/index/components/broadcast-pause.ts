import { code } from '@/common/values'
import type { Settings } from '@/store/types'

declare module '@/store/types' {
  interface Settings {
    /** The shortest and the longest pause between two announced purchases, in seconds. */
    broadcast_second_start?: Code
    broadcast_second_end?: Code
  }
}

const SHORTEST = 5

/** The seconds until the next purchase is announced. `luck` is a random number below 1. */
export function broadcastPause(settings: Settings, luck = Math.random()) {
  const start = code(settings.broadcast_second_start)
  const end = code(settings.broadcast_second_end)
  const drawn = start + Math.floor(luck * (end - start + 1))
  return Math.max(drawn, start, SHORTEST) || SHORTEST
}
