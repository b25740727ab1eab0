import { existsSync, readFileSync } from 'node:fs'
import type example from '../../settings.example.json'

const read = (name: string) => {
  const file = new URL(`../../${name}`, import.meta.url)
  return existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : {}
}

/** The same settings that the app is built with: the two share the secrets of the signature. */
export const settings: typeof example = {
  ...read('settings.example.json'),
  ...read('settings.json'),
}

export const appId = (settings.editionTable as Record<string, { wxAppId: string }>)[settings.appUid]
  .wxAppId
