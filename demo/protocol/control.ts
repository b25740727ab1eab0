import type { HttpBindings } from '@hono/node-server'
import type { Context } from 'hono'
import { isMode, type Mode } from '../modes'
import { isOwnProgram } from '../network'
import { recordsOf, type Operator } from './operator'
import type { Fields } from './signature'

/** A request that the operator received. */
export interface Received {
  path: string
  zone: string
  mark?: string
  fields: Fields
}

/**
 * The reply that the next requests of a path get in place of their own. `reply` is sent as JSON; a
 * text is sent as it is (an HTML page, broken JSON). With nothing but a delay, the true reply follows.
 */
export interface ForcedReply {
  path: string
  reply?: unknown
  http?: number
  /** Milliseconds. */
  delay?: number
  never?: boolean
  /** How many requests it is for; one when not said. */
  times?: number
}

export interface Command {
  mode?: Mode
  /** A number steps the clock by seconds, a date sets it. */
  clock?: number | string
  /** Values by their place in the records: `settings.od_allow`, `zones.103.name`. */
  set?: Record<string, unknown>
  force?: ForcedReply | ForcedReply[]
  /** Forgets the received requests and the forced replies. */
  forget?: boolean
}

const SERVED = { 'content-type': 'application/json' }

/** The forced reply of a path, when there is one. */
export async function forcedReply({ forced }: Operator, path: string) {
  const at = forced.findIndex(reply => reply.path === path)
  if (at < 0) return
  const { reply, http = 200, delay = 0, never, times = 1 } = forced[at]
  if (times > 1) forced[at] = { ...forced[at], times: times - 1 }
  else forced.splice(at, 1)

  if (never) await new Promise(() => {})
  if (delay) await new Promise(resolve => setTimeout(resolve, delay))
  if (reply === undefined && http === 200) return
  const body = typeof reply === 'string' ? reply : JSON.stringify(reply ?? {})
  return new Response(body, { status: http, headers: SERVED })
}

/** Rows of a list are named by their id. What a record only inherits is shared by the whole process. */
function valueAt(holder: unknown, key: string) {
  if (Array.isArray(holder))
    return holder.find(row => String(row.id ?? row.uid) === key) ?? holder[Number(key)]
  return holder && Object.hasOwn(holder, key) ? (holder as Record<string, unknown>)[key] : undefined
}

const inherited = ['__proto__', 'constructor', 'prototype']

function setRecord(operator: Operator, place: string, value: unknown) {
  const [name, ...keys] = place.split('.')
  const field = keys.pop()
  const holder = keys.reduce<unknown>(valueAt, recordsOf(operator, name))
  if (!field || !holder || [...keys, field].some(key => inherited.includes(key)))
    throw new Error(`There is nothing at ${place}`)
  Object.assign(holder, { [field]: value })
}

export function command(operator: Operator, { mode, clock, set = {}, force, forget }: Command) {
  if (forget) {
    operator.received.length = 0
    operator.forced.length = 0
  }
  if (mode !== undefined) {
    if (!isMode(mode)) throw new Error(`There is no mode ${mode}`)
    operator.mode = mode
  }
  if (typeof clock === 'number') operator.ahead += clock
  if (typeof clock === 'string')
    operator.ahead += Math.round(Date.parse(clock) / 1000) - operator.now()
  for (const [place, value] of Object.entries(set)) setRecord(operator, place, value)
  if (force) operator.forced.push(...[force].flat())

  const { received, unbuilt } = operator
  return { mode: operator.mode, now: operator.now(), received, unbuilt: [...unbuilt] }
}

/** The control address: tests steer the operator here and see what it was asked. */
export async function control(operator: Operator, context: Context) {
  const { incoming }: Partial<HttpBindings> = context.env ?? {}
  if (!incoming || !isOwnProgram(incoming))
    return context.json({ error: 'Only programs of this machine steer the demo' }, 403)
  try {
    return context.json(command(operator, await context.req.json()))
  } catch (error) {
    return context.json({ error: String(error) }, 400)
  }
}
