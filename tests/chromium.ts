import { spawnSync } from 'node:child_process'
import { accessSync, constants } from 'node:fs'
import { delimiter, join } from 'node:path'
import { chromium, type LaunchOptions } from 'playwright-core'

/** The shell has no windows to draw, which saves the flows a quarter of their time. */
const packages = ['chromium-headless-shell', 'chromium']
const names = [...packages, 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome']

function isProgram(file: string) {
  try {
    accessSync(file, constants.X_OK)
    return true
  } catch {
    return false
  }
}

function onPath() {
  const folders = (process.env.PATH ?? '').split(delimiter)
  return names.flatMap(name => folders.map(folder => join(folder, name))).find(isProgram)
}

/** As root of a Debian machine, such as a CI runner, the browser can simply be installed. */
function install() {
  if (process.getuid?.() !== 0) return
  console.log('Installing Chromium ...')
  const apt = (...words: string[]) => spawnSync('apt-get', words, { stdio: 'ignore' }).status === 0
  apt('update')
  packages.some(name => apt('install', '-y', '--no-install-recommends', name, 'fonts-noto-cjk'))
}

/** The browser of the tests: the one that CHROMIUM names, one on the PATH, or one installed now. */
export function findChromium(): string {
  const program = process.env.CHROMIUM ?? onPath() ?? (install(), onPath())
  if (program) return program
  throw new Error(
    'The browser tests need Chromium. Install it, or set CHROMIUM to the full path of a Chromium or Chrome.',
  )
}

/**
 * With every window Chromium loads the web pages of its address bar and a spare process: a third of
 * all the work of a flow.
 */
const unwanted = ['WebUIOmniboxPopup', 'WebUIOmniboxAimPopup', 'SpareRendererForSitePerProcess']

/** A microphone that beeps every second, and that every page may use. */
const microphone = ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream']

/** How the flows start their browser. */
export async function launchOptions(): Promise<LaunchOptions> {
  const executablePath = findChromium()
  // Only the last list of this kind counts, so ours has to repeat the one that Playwright passes.
  const browser = await chromium.launch({ executablePath })
  const { commandLine } = await (await browser.newBrowserCDPSession()).send('SystemInfo.getInfo')
  await browser.close()
  const disabled = /--disable-features=(\S+)/.exec(commandLine)?.slice(1) ?? []
  return {
    executablePath,
    args: [`--disable-features=${[...disabled, ...unwanted]}`, ...microphone],
  }
}
