import mitt, { type Handler } from 'mitt'

/** App-wide events and what they carry. The module that owns an event adds it here. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface AppEvents {}

type Events = { [K in keyof AppEvents]: AppEvents[K] }

export const events = mitt<Events>()

/** Listens to the next occurrence of an event only. Returns a function that stops listening. */
export function once<K extends keyof Events>(event: K, handler: Handler<Events[K]>) {
  const listener: Handler<Events[K]> = payload => {
    stop()
    handler(payload)
  }
  const stop = () => events.off(event, listener)
  events.on(event, listener)
  return stop
}
