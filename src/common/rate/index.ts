import { getCurrentScope, onScopeDispose } from 'vue'

export const pause = (milliseconds: number) =>
  new Promise<void>(resolve => setTimeout(resolve, milliseconds))

/** A timer that ends with the screen or widget that made it. */
function useTimer() {
  let timer = 0
  const clear = () => clearTimeout(timer)
  const scope = getCurrentScope()
  if (scope) onScopeDispose(clear)
  return (milliseconds: number, run: () => void) => {
    clear()
    if (scope && !scope.active) return
    timer = window.setTimeout(run, milliseconds)
  }
}

type Run<A extends unknown[]> = (...args: A) => unknown

/** The first call runs at once, further ones are dropped until the time is over. */
export function firstIn<A extends unknown[]>(milliseconds: number, run: Run<A>) {
  let quietUntil = 0
  return (...args: A) => {
    if (Date.now() < quietUntil) return
    quietUntil = Date.now() + milliseconds
    run(...args)
  }
}

/** The first call starts the timer; when it ends, only the latest call runs. */
export function lastIn<A extends unknown[]>(milliseconds: number, run: Run<A>) {
  const after = useTimer()
  let latest: A | undefined
  return (...args: A) => {
    if (!latest) {
      after(milliseconds, () => {
        const given = latest!
        latest = undefined
        run(...given)
      })
    }
    latest = args
  }
}

/** The first call runs at once. Of the calls made during the wait, the latest runs when it ends. */
export function firstAndLastIn<A extends unknown[]>(milliseconds: number, run: Run<A>) {
  const after = useTimer()
  let open = false
  let latest: A | undefined
  const turn = (args: A) => {
    open = true
    after(milliseconds, () => {
      open = false
      const given = latest
      latest = undefined
      if (given) turn(given)
    })
    run(...args)
  }
  return (...args: A) => {
    if (open) latest = args
    else turn(args)
  }
}

/** Runs once the calls have stopped for a while. */
export function whenQuiet<A extends unknown[]>(milliseconds: number, run: Run<A>) {
  const after = useTimer()
  return (...args: A) => after(milliseconds, () => run(...args))
}

/**
 * Runs at once, then not again until the calls have stopped for a while. A call that runs gives what
 * `run` returns.
 */
export function firstOfMany<A extends unknown[]>(milliseconds: number, run: Run<A>) {
  let quietSince = -Infinity
  return (...args: A) => {
    const isFirst = Date.now() - quietSince >= milliseconds
    quietSince = Date.now()
    return isFirst ? run(...args) : undefined
  }
}
