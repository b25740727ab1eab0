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
 * Overrides the reply to the next requests for a path. `reply` is sent as JSON, or unchanged if it
 * is a string (an HTML page, broken JSON). With only a `delay`, the real reply follows the delay.
 */
export interface ForcedReply {
  path: string
  reply?: unknown
  http?: number
  /** Milliseconds. */
  delay?: number
  never?: boolean
  /** How many requests it applies to; one by default. */
  times?: number
}

export interface Command {
  mode?: Mode
  /** A number steps the clock by seconds, a date sets it. */
  clock?: number | string
  /** Values to set, keyed by their path in the records: `settings.od_allow`, `zones.103.name`. */
  set?: Record<string, unknown>
  force?: ForcedReply | ForcedReply[]
  /** Forgets the received requests and the forced replies. */
  forget?: boolean
}

const SERVED = { 'content-type': 'application/json' }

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

/**
 * List rows are addressed by id. Inherited properties are skipped, since the whole process shares
 * them.
 */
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

/** The control endpoint, through which tests steer the operator and see the requests that it got. */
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
