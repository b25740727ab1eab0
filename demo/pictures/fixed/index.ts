import { campaigns } from './campaigns'
import { headers } from './headers'
import { icons, type Table } from './marks'
import { scenes } from './scenes'

/** By their place in the folder of the app. */
export const all: Table = { ...icons, ...headers, ...campaigns, ...scenes }

/** The pictures that the app itself asks for by name, drawn for their places. */
export function fixed(path: string): string | undefined {
  const [, name] = /^\/fixed\/buyer\/(.+)/.exec(path) ?? []
  return name && Object.hasOwn(all, name) ? all[name]() : undefined
}
