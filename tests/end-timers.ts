import { afterAll } from 'vitest'

// A page's timers end with it. Those of a file of unit tests would outlive its window, and fail there.
const timers: NodeJS.Timeout[] = []
globalThis.setTimeout = new Proxy(setTimeout, {
  apply(start, self, values) {
    const timer = Reflect.apply(start, self, values)
    timers.push(timer)
    return timer
  },
})
afterAll(() => timers.forEach(clearTimeout))
