import { computed, markRaw, ref, shallowReactive, shallowRef, type Component } from 'vue'
import * as browser from './history'
import type { ScreenMethods } from './methods'
import { followBuilds, newerBuild, reloadFor, servedBuild } from './new-build'
import type { Url } from './queries'
import { home, routes, type Path, type Route } from './routes'
import { isSameForm } from './sole'
import { parseUrl, type Query } from './url'

export interface ShareCard {
  title?: string
  path: string
  imageUrl?: string
  query?: string
}

/** An open screen. It keeps its state and scroll position until it is closed. */
export interface Screen {
  id: number
  url: string
  route: Route
  query: Query
  component?: Component
  failed: boolean
  /** The methods that the screen above can call with `callPagesFun`. */
  methods?: Partial<ScreenMethods>
  title: string
  barText: 'black' | 'white'
  homeButton: boolean
  /** True if there is a screen below or, after a reload, an earlier history entry. */
  canGoBack: boolean
  /** True if the customer came back to it after a reload had closed it. */
  isReopened: boolean
  /** How many forms are open there. */
  forms: number
  /** True while the screen is hidden by another and therefore not rendered. */
  covered: boolean
  scroller?: HTMLElement
  /** Makes the card when the customer shares the screen. */
  share?: (to: 'friend' | 'timeline') => ShareCard | Promise<ShareCard>
  /** Stands over the foot of the screen until the customer or the app has answered it. */
  question?: { text: string; answer: string; take: () => void }
}

export class Refused extends Error {
  constructor(
    readonly reason: 'tab' | 'unknown' | 'not a tab',
    url: string,
  ) {
    super(`${url}: ${reason}`)
  }
}

type Loader = (path: Path, query: Screen['query']) => Promise<Component>

/** All open screens in the order of opening, because moving an element resets its scroll position. */
export const screens = shallowRef<Screen[]>([])
/** The screens a customer can go back through, the visible one last. Other tabs stay open beside them. */
const stack = shallowRef<Screen[]>([])

export const top = computed<Screen | undefined>(() => stack.value[stack.value.length - 1])
export const depth = computed(() => stack.value.length)
export const below = (screen = top.value) => stack.value[stack.value.indexOf(screen!) - 1]

/** The transition for the next change of screen. */
export const motion = ref<'push' | 'pop' | 'none'>('none')

const pageVisible = ref(true)

function followVisibility() {
  const look = () => (pageVisible.value = document.visibilityState === 'visible')
  document.addEventListener('visibilitychange', look)
  look()
}

/** True while another app's page lies over this one, as the messenger's does in a browser. */
export const appCovered = ref(false)

/** False while the customer sees another app. */
export const appVisible = computed(() => pageVisible.value && !appCovered.value)

let loader: Loader
let nextId = 1
let relaunching = () => {}
let firstScreen = (): Url => home

const find = (url: string) => {
  const { path, query } = parseUrl(url)
  const route = routes.get(path)
  if (!route) throw new Refused('unknown', url)
  return { route, query }
}

function create(url: string, isReopened = false): Screen {
  const { route, query } = find(url)
  const screen = shallowReactive<Screen>({
    id: nextId++,
    url,
    route,
    query,
    failed: false,
    title: route.title,
    barText: route.barText,
    homeButton: true,
    canGoBack: browser.depth() > 0,
    isReopened,
    forms: 0,
    covered: false,
  })
  load(screen)
  return screen
}

export async function load(screen: Screen) {
  const isRetry = screen.failed
  screen.failed = false
  if (reloadFor(newerBuild())) return
  try {
    screen.component = markRaw(await loader(screen.route.path, screen.query))
  } catch (error) {
    console.error('screen: not loaded', screen.url, error)
    const build = await servedBuild()
    screen.failed = !(screen === top.value && reloadFor(build, isRetry))
  }
}

/** Lets a screen's frame register its scrolling element once that is rendered. */
export const attach = (screen: Screen, parts: Pick<Screen, 'scroller'>) =>
  Object.assign(screen, parts)

function show(next: Screen[], how: typeof motion.value) {
  motion.value = how
  const gone = stack.value.filter(screen => !next.includes(screen) && !screen.route.isTab)
  screens.value = [
    ...screens.value.filter(screen => !gone.includes(screen)),
    ...next.filter(screen => !screens.value.includes(screen)),
  ]
  stack.value = next
  browser.refill(next)
  next[next.length - 1].covered = false
  if (how !== 'push') settle()
}

/** Stops rendering the hidden screens. Call it when a transition has ended. */
export function settle() {
  for (const screen of screens.value) screen.covered = screen !== top.value
}

const closeTabs = () => (screens.value = screens.value.filter(screen => !screen.route.isTab))

/** Opens the tabs anew, because what they show has changed, as with another zone. */
export function renewTabs() {
  closeTabs()
  const renewed = stack.value.map(screen =>
    screen.route.isTab ? create(screen.route.path) : screen,
  )
  show(renewed, 'none')
}

let openedAt = 0

/** Opens a screen over the lowest `kept` ones, in place of those that lie there. */
function openOver(kept: number, url: Url, how: typeof motion.value) {
  const closed = depth.value - kept
  if (closed) browser.rewind(closed - 1, url)
  else browser.add(url)
  show([...stack.value.slice(0, kept), create(url)], how)
}

/**
 * A form takes the place of the earlier one for the same order, and of all that lies over it: left open,
 * that would offer the order once more.
 */
function placeOf(url: Url, otherwise: number) {
  const opened = find(url)
  const earlier = stack.value.findIndex(screen => isSameForm(screen, opened))
  return earlier < 0 ? otherwise : earlier
}

export function push(url: Url) {
  if (find(url).route.isTab) throw new Refused('tab', url)
  // The second tap of a double tap may still have hit the screen below.
  if (top.value?.url === url && performance.now() - openedAt < 500) return
  openedAt = performance.now()
  openOver(placeOf(url, depth.value), url, 'push')
}

export function replace(url: Url) {
  if (find(url).route.isTab) throw new Refused('tab', url)
  const replaced = top.value
  openOver(placeOf(url, depth.value - 1), url, 'none')
  if (replaced?.route.isTab) screens.value = screens.value.filter(screen => screen !== replaced)
}

function begin(url: string, how: typeof motion.value = 'none') {
  relaunching()
  const screen = create(url, how === 'pop')
  closeTabs()
  show([screen], how)
}

export function relaunch(url: Url) {
  find(url)
  browser.restart(url)
  begin(url)
}

function openTab(url: string, how: typeof motion.value = 'none') {
  const { route } = find(url)
  show([screens.value.find(screen => screen.route === route) ?? create(url)], how)
}

export function switchTab(url: Url) {
  if (!find(url).route.isTab) throw new Refused('not a tab', url)
  browser.restart(url)
  openTab(url)
}

/** Opens the address of a history entry whose screen no longer exists, as after a reload. */
function reopen(url: string) {
  const route = routes.get(parseUrl(url).path)
  if (!route) relaunch(home)
  else if (route.isTab) openTab(url, 'pop')
  else begin(url, 'pop')
}

/** Closes `count` screens. Returns false if there is nothing to go back to. */
export function back(count = 1) {
  const steps = Math.min(count, browser.depth())
  if (steps === 0) return false
  const arrived = browser.rewind(steps)
  if (steps < stack.value.length) show(stack.value.slice(0, -steps), 'pop')
  else arrived.then(() => reopen(browser.currentUrl()))
  return true
}

const holders = new Set<() => boolean>()

/**
 * Registers a handler for the customer's back action and returns a function that removes it. The
 * newest handler is asked first; by returning true it keeps the screen from closing.
 */
export function holdBack(holder: () => boolean) {
  holders.add(holder)
  return () => holders.delete(holder)
}

/** How much is under way that keeps the customer on the screen. */
const stays = ref(0)

/** Whether a step back closes the top screen, whatever is loaded or sent there. */
export const canLeave = computed(() => !stays.value && Boolean(top.value?.canGoBack))

/** Keeps the customer on the screen until the work is done. */
export function stayDuring<T>(work: () => Promise<T>) {
  const release = holdBack(() => true)
  stays.value++
  return work().finally(() => {
    stays.value--
    release()
  })
}

const held = () => [...holders].reverse().some(holder => holder())

/** Handles the phone's back button. Returns whether there was anything to close. */
export const pressBack = () => held() || back()

function moved({ steps, url, isShown }: browser.Step) {
  const route = routes.get(parseUrl(url).path)
  if (steps < 0 && -steps < stack.value.length) {
    show(stack.value.slice(0, steps), isShown ? 'none' : 'pop')
  } else if (steps > 0 && route?.isTab) {
    // If the tab is open, it would not notice what a new address asks for, such as a scanned code's.
    begin(url)
  } else if (steps > 0 && route) {
    show([...stack.value, create(url)], isShown ? 'none' : 'push')
  } else {
    reopen(url)
  }
}

export const goHome = () => relaunch(firstScreen())

interface Options {
  load: Loader
  beforeRelaunch: () => void
  firstScreen: () => Url
}

/** Opens the address that the app was started with, else the home. */
export function start(options: Options) {
  loader = options.load
  firstScreen = options.firstScreen
  followVisibility()
  browser.follow(moved, held)
  followBuilds()
  const asked = browser.currentUrl()
  const url = routes.has(parseUrl(asked).path) ? asked : home
  browser.rewind(0, url)
  begin(url)
  relaunching = options.beforeRelaunch
}
