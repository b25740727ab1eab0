/*
 * Runs the measurements in the order of their file names, one at a time in a single browser but
 * each against a demo started afresh, and prints all rows as one table once the last is done.
 */
import { readdir } from 'node:fs/promises'
import { chromium } from 'playwright-core'
import { startDemo } from '../../demo/start'
import { findChromium } from '../chromium'
import { conditions, type Measurement, type Row } from './lab'

const folder = new URL('measurements/', import.meta.url)
const files = (await readdir(folder)).sort()

const browser = await chromium.launch({ executablePath: findChromium() })
const rows: Row[] = []
for (const file of files) {
  const { default: measure }: { default: Measurement } = await import(new URL(file, folder).href)
  const demo = await startDemo()
  rows.push(...(await measure({ browser, url: demo.url, operator: demo.operator })))
  await demo.close()
}
await browser.close()

/**
 * Longer text is not cut but pushes the later columns to the right.
 */
const line = ({ what, app, bare = '', aim = '' }: Row) =>
  what.padEnd(28) + [app, bare, aim].map(cell => cell.padStart(12)).join('')

console.log(`\n${conditions}; medians\n`)
console.log(line({ what: '', app: 'Tovira', bare: 'bare page', aim: 'at most' }))
for (const row of rows) console.log(line(row))
