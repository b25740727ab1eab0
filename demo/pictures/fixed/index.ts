import { campaigns } from './campaigns'
import { headers } from './headers'
import { icons, type Table } from './marks'
import { scenes } from './scenes'

/** Keyed by path below /fixed/buyer/. */
export const all: Table = { ...icons, ...headers, ...campaigns, ...scenes }

/** Draws a picture that the app asks for by a fixed name. Returns undefined for any other path. */
export function fixed(path: string): string | undefined {
  const [, name] = /^\/fixed\/buyer\/(.+)/.exec(path) ?? []
  return name && Object.hasOwn(all, name) ? all[name]() : undefined
}
