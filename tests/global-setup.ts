import { findChromium } from './chromium'

/** Once for all files of flows: side by side they would get in each other's way installing the browser. */
export default function () {
  process.env.CHROMIUM = findChromium()
}
