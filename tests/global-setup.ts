import type { LaunchOptions } from 'playwright-core'
import type { TestProject } from 'vitest/node'
import { launchOptions } from './chromium'

declare module 'vitest' {
  interface ProvidedContext {
    launchOptions: LaunchOptions
  }
}

/** Once for all files of flows: side by side they would get in each other's way installing the browser. */
export default async function (project: TestProject) {
  project.provide('launchOptions', await launchOptions())
}
