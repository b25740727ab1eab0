import { getGuestCommonGettime } from '@/api/api-list'
import { forgetEarly } from '@/api/line'
import { SignedOut, StepEnded, unasked } from '@/api/service'
import { events } from '@/platform/events'
import { runMode } from '@/platform/run-mode'
import { top } from '@/platform/stack/stack'
import type { Query } from '@/platform/stack/url'
import { getData, saveData } from '@/platform/storage'
import { useStore } from '@/store'
import type { Code } from '@/store/types'
import { goZoneList, rgoto, tips } from '../fun'
import { hasPointInUse, pointChooser } from '../zone/landing'
import { getAuditVersion, getMiniInfo, getSettings } from '../records'
import { namesPoint, zoneOfCode } from '../route/scanned-code'
import { getProfile, setUser } from '../session'
import { socket } from '../chat/socket'
import { __checkUpdate } from '../updateManager'
import type { EntryQuery } from './events'
import { askOperatorEarly, askZoneEarly } from './early'
import { checkLocation } from './location-check'
import { isOne, same } from '../values'
import { switchZone } from '../zone'

/** The scene code that tells how the app was opened. */
export const launched = { scene: 0 }

/** Whether the last start-up found the operator's service closed. */
export const service = { isClosed: false }

/** The present start-up, or one that has just ended. Resolves with whether it has led into a zone. */
let recent: Promise<boolean> | undefined

function keep(run: Promise<boolean>) {
  const forget = () => {
    if (recent === run) recent = undefined
  }
  run.then(isReady => (isReady ? setTimeout(forget, 3000) : forget()), forget)
  return (recent = run)
}

/** Whether a start-up has led into a zone. */
let hasStarted = false

/** The start-up for a link or a code that names another zone than the one before has led into. */
async function goOn(before: Promise<boolean>, query: EntryQuery, zone_id: Code) {
  const isReady = await before
  return isReady && !same(zone_id, useStore().zone_id) ? getInitAllInfo(query) : isReady
}

/**
 * Runs the start-up once for entry screens that open together, such as a tab and a shared screen
 * above it. After one that has led nowhere, the next screen starts anew.
 */
export async function beginRun(given: EntryQuery | void) {
  const query = given ?? {}
  const zone_id = query.zone_id || zoneOfCode(query.q)
  const joined = recent && (zone_id ? keep(goOn(recent, query, zone_id)) : recent)
  const run = joined ?? keep(getInitAllInfo(query))
  try {
    // Another screen may have taken the start-up further, and tells then.
    const isReady = await run
    hasStarted ||= isReady
    if (isReady && run === recent) events.emit('start_index')
  } catch (error) {
    forgetEarly()
    // Another tab says itself what doesn't load, and leaves the open ones as they are.
    if (hasStarted && !zone_id && error instanceof StepEnded) return events.emit('start_index')
    const { errMsg, statusCode } = Object(error instanceof StepEnded && error.reason)
    events.emit('start_failed', { hasLine: Boolean(!errMsg || statusCode) })
    throw error
  }
}

/** A login that has run out must not end the start, or the login screen would go with it. */
function unlessSignedOut(error: unknown): undefined {
  if (!(error instanceof SignedOut)) throw error
}

async function getInitAllInfo(query: EntryQuery) {
  const store = useStore()
  saveData('isShare', query.isShare === true || Boolean(query.is_share))
  getGuestCommonGettime().catch(() => {})
  if (runMode.debug) useDebugPreset()
  // The chat and the log are told too who uses the app.
  setUser((runMode.debug ? runMode.debugInfo.userInfo : store.userInfo) ?? {})
  // For a retry, or when the head start's requests have expired. Pending ones aren't sent twice.
  if (!store.isHandChangeZone) askOperatorEarly(query)
  const operator = await getMiniInfo().catch(unlessSignedOut)
  // A first visit has nothing to go on with.
  if (operator?.status !== 1 && !getData('auth_id')) throw new StepEnded(operator)
  service.isClosed = operator?.status === 1 && Number(operator.data?.status) === 2
  if (service.isClosed) {
    rgoto('/pagesCommon/attract-investment')
    return false
  }
  await unasked(getAuditVersion)
  unasked(socket.init)

  let ready = true
  let linked = query.zone_id
  // A scanned code's zone overrides the default zone, the customer's own and one chosen before.
  const scanned = zoneOfCode(query.q)
  if (store.isHandChangeZone) {
    linked ||= scanned
  } else {
    await getUserInfo()
    if (scanned) store.setZoneID(scanned)
    askZoneEarly(store.zone_id)
    if (store.zone_id) await getSettings({}, true, 'getInitAllInfo')
    ready = getEssentialApi(query, scanned)
  }
  if (linked) {
    saveData('isShare', true)
    store.setZoneID(linked)
    if (!same(store.settings.zone_id, linked)) await getSettings({}, true, 'link')
    ready = getEssentialApi(query, linked)
    if (query.market_invite_uid) saveData('market_invite_uid', query.market_invite_uid)
  }
  store.setShowTabbar(true)
  unasked(__checkUpdate)
  return ready
}

/** Goes where the preset customer is, so that a tester sees what that customer sees. */
function useDebugPreset() {
  const { zone_id, userLocation } = runMode.debugInfo
  saveData('isOpenDebug', true)
  if (!useStore().isHandChangeZone) useStore().setZoneID(zone_id)
  saveData('userLocation', userLocation)
  tips('模拟账号，调试模式中~~~', 'none', 5000)
}

/**
 * Refreshes the profile. The zone where the tab was before a reload, or else the customer's own, replaces the
 * operator's default zone.
 */
async function getUserInfo() {
  const user = useStore().userInfo
  const profile = user.login ? await getProfile().catch(() => user) : undefined
  const zone_id = runMode.debug
    ? runMode.debugInfo.zone_id
    : getData('visitedZone') || profile?.zone_id
  if (zone_id) useStore().setZoneID(zone_id)
}

/** What a link or a scanned code has opened. If the customer must choose first, it opens after that. */
export function cameFor() {
  const { url, query } = top.value ?? { query: {} as Query }
  return query.is_share || query.q ? url : query.then
}

/** Enters the zone. Returns false if the customer must first choose a zone or a delivery point. */
function getEssentialApi({ q }: EntryQuery, zoneId?: Code) {
  const agency = getData('agency')
  // A reload doesn't take the customer out of the zone that they have chosen.
  if (isOne(agency.force_choose_zone) && !zoneId && !getData('visitedZone')) {
    goZoneList('redirectTo', cameFor())
    return false
  }
  if (isOne(agency.open_mini_app_location) && !useStore().isAudit) checkLocation()
  const zone_id = zoneId || useStore().zone_id
  if (!zone_id && launched.scene !== 1154) {
    goZoneList('reLaunch', cameFor())
    return false
  }
  switchZone({ zone_id })
  const ready = namesPoint(q) || hasPointInUse()
  if (!ready) rgoto(pointChooser(cameFor()))
  return ready
}
