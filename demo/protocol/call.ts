import type { Context } from 'hono'
import { getCookie } from 'hono/cookie'
import { isMode, type Mode } from '../modes'
import type { Operator } from './operator'
import type { Fields } from './signature'

/** One request of the app, as the endpoints see it. */
export interface Call {
  operator: Operator
  /** The path as the app's API list writes it, without "/api". */
  path: string
  /** The whole form, as it was signed. */
  form: Fields
  /** The form without the common fields, and without values that the app sent as "undefined". */
  fields: Fields
  file?: File
  /** The device id, which the app generates anew at each launch. */
  device: string
  token: string
  zoneId: string
  uSign: string
  mode: Mode
  /** The uid in the invitation that brought this visitor here. */
  invitedBy: string
  /** The address under which the caller reaches the operator. */
  origin: string
}

type Endpoint = (call: Call) => unknown
/** A subject's endpoints. A handler returns the reply's `data`, or uses `page` or `refuse`. */
export type Endpoints = Record<string, Endpoint>

export class Reply {
  constructor(readonly body: { status: number; msg: string; [field: string]: unknown }) {}
}

/** Ends a call with a message for the user. */
export function refuse(msg: string, status = 0): never {
  throw new Reply({ status, msg })
}

const count = (text: string | undefined, otherwise: number) => Math.trunc(Number(text)) || otherwise

/** One page of a list; the caller may ask for another page size. */
export function page<T>(rows: T[], { fields }: Call, size = 10) {
  const per = count(fields.limit, size)
  const start = (count(fields.page, 1) - 1) * per
  return new Reply({ status: 1, msg: '', data: rows.slice(start, start + per), per })
}

/** The same for endpoints whose page lies one level deeper in the reply. */
export function pageWithin<T>(rows: T[], call: Call) {
  const { data, per } = page(rows, call).body
  return { data: data as T[], per }
}

/** Ledgers, and some other lists, name the page size differently. */
export function ledgerPage<T>(rows: T[], call: Call) {
  const { data, per } = pageWithin(rows, call)
  return { data, per_page: per }
}

/** What every request carries beside the caller's own fields. */
const COMMON = ['mark', 'app_id', 'timestamp', '_dnu', 'sign', 'file']

/** The address under which the caller reaches the operator. */
export function originOf(context: Context) {
  const { protocol, host } = new URL(context.req.url)
  return `${context.req.header('x-forwarded-proto') ?? protocol.slice(0, -1)}://${host}`
}

export async function readCall(operator: Operator, context: Context): Promise<Call> {
  const { req } = context
  const body = await req.parseBody({ all: true })
  const form = Object.entries(body).map(([name, value]) => [name, String(value)])
  const chosen = getCookie(context, 'operator')
  return {
    operator,
    path: req.path.replace(/^\/api/, ''),
    form: Object.fromEntries(form),
    fields: Object.fromEntries(
      form.filter(([name, value]) => !COMMON.includes(name) && value !== 'undefined'),
    ),
    file: body.file instanceof File ? body.file : undefined,
    device: String(body._dnu ?? ''),
    token: req.header('vy-token') ?? '',
    zoneId: req.header('kt-zone') ?? '',
    uSign: req.header('usign') ?? '',
    invitedBy: getCookie(context, 'invited_by') ?? '',
    mode: isMode(chosen) ? chosen : operator.mode,
    origin: originOf(context),
  }
}
