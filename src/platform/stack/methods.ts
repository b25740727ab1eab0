import { useScreen } from './hooks'
import { below, type Screen } from './stack'

/**
 * The methods that a screen can offer to the screen above it, such as the checkout's method for
 * taking a chosen address. The module that owns the argument's type adds the method here.
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface ScreenMethods {}

type Name = keyof ScreenMethods

/** A call to a screen that a reload had closed. It gets through when the customer goes back there. */
let missed: ((methods: Partial<ScreenMethods>) => unknown) | undefined

/** The screen that is being called. Its method can pass the call on to the next one below. */
let called: Screen | undefined

/** Lets the screen above call these with `callPagesFun`. */
export function offerMethods(methods: Partial<ScreenMethods>) {
  const screen = useScreen()
  screen.methods = { ...screen.methods, ...methods }
  const call = missed
  missed = undefined
  if (screen.isReopened) call?.(methods)
}

/** Calls a method of the screen below. Nothing happens if there is none, or it doesn't offer the method. */
export function callPagesFun<N extends Name>(name: N, ...args: Parameters<ScreenMethods[N]>) {
  const call = (methods: Partial<ScreenMethods> = {}) => {
    const method = methods[name] as ((...args: unknown[]) => unknown) | undefined
    return method?.(...args) as ReturnType<ScreenMethods[N]> | undefined
  }
  const caller = called
  called = below(caller)
  try {
    if (!called) missed = call
    return call(called?.methods)
  } finally {
    called = caller
  }
}

/** Like `callPagesFun`, but passes on at most five arguments. */
export const callPagesFun1: typeof callPagesFun = (name, ...args) =>
  callPagesFun(name, ...(args.slice(0, 5) as typeof args))
