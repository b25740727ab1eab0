import { existsSync, readdirSync } from 'node:fs'
import type { Endpoints } from './call'

const demo = new URL('..', import.meta.url)

const subjects = readdirSync(demo)
  .map(folder => new URL(`${folder}/routes.ts`, demo))
  .filter(file => existsSync(file))

const tables: Endpoints[] = await Promise.all(
  subjects.map(async file => (await import(/* @vite-ignore */ file.href)).default),
)

/** Every endpoint of every subject: a folder with a `routes.ts` is a subject. */
export const endpoints: Endpoints = Object.assign({}, ...tables)
