import { existsSync, readFileSync } from 'node:fs'
import type example from './settings.example.json'

const read = (file: string) => (existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : {})

/** What the app is built with: an operator's own settings.json laid over settings.example.json. */
export const buildSettings: typeof example = {
  ...read('settings.example.json'),
  ...read('settings.json'),
}
