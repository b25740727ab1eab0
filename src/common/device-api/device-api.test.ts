/*
 * Checks how permissions are explained and where a position comes from when the phone finds it,
 * fails or may not be asked. Only the phone's side is replaced, by spies on `locate` and
 * `mayLocate`. The tests prepare stored values, answer a dialog by closing its entry in `modals`,
 * and then look at both the result and what was stored. Storage, store and dialogs outlive a test,
 * so they are emptied after each one.
 */
import { afterEach, beforeEach, describe, expect, it, vi, type MockInstance } from 'vitest'
import * as position from '@/platform/device/position'
import { modals } from '@/platform/dialog/dialog'
import { clearData, getData, saveData } from '@/platform/storage'
import { useStore } from '@/store'
import { keep } from '@/store/fixture'
import { commonPermissionWindows, getLocationMain, getLocationOnce } from '.'
import { leavePlaceInZone, placeInZone } from './location'

const found = { longitude: 118.62, latitude: 29.05 }

let locate: MockInstance<typeof position.locate>

beforeEach(() => {
  locate = vi.spyOn(position, 'locate').mockResolvedValue(found)
  vi.spyOn(position, 'mayLocate').mockResolvedValue(true)
})
afterEach(() => {
  vi.restoreAllMocks()
  // A dialog left open would be `modals.value[0]` in the next test, which would then answer the
  // wrong one.
  modals.value = []
  clearData()
  useStore().$reset()
})

describe('a permission', () => {
  it.each([
    ['the first time', {}, true, true],
    ['the first time on iOS, without a way out', { provider: 2 }, true, false],
    ['not again', { appChooseImage: true }, false, true],
    ['always under review', { appChooseImage: true, isAudit: true }, true, true],
  ])('is explained: %s', async (_, stored, asks, showCancel) => {
    keep(stored)
    const answers = [commonPermissionWindows('appChooseImage')]
    // Asked a second time before the first is answered: both calls must share one dialog, and
    // closing it must settle both.
    answers.push(commonPermissionWindows('appChooseImage'))
    expect(modals.value).toHaveLength(asks ? 1 : 0)
    if (asks) expect(modals.value[0].showCancel).toBe(showCancel)
    modals.value[0]?.close({ confirm: true })
    expect(await Promise.all(answers)).toEqual([true, true])
    expect(getData('appChooseImage')).toBe(true)
  })

  it('that is refused is asked for again', async () => {
    const answer = commonPermissionWindows('appMakePhoneCall')
    modals.value[0].close({ cancel: true })
    expect(await answer).toBe(false)
    commonPermissionWindows('appMakePhoneCall')
    // One dialog, not two: the refused one has left the list, and this is the new one.
    expect(modals.value).toHaveLength(1)
  })
})

describe('the position', () => {
  beforeEach(() => {
    // Granted beforehand, so that no explanation stands between the call and the search. The
    // zone's '1,2' is what remains when nothing better is known.
    saveData('appGetLocation', true)
    keep({ zoneInfo: { coordinate: '1,2' } })
  })

  it('is stored for everybody, and asked for once at a time', async () => {
    expect(await Promise.all([getLocationMain(), getLocationMain()])).toEqual([
      '118.62,29.05',
      '118.62,29.05',
    ])
    expect(locate).toHaveBeenCalledTimes(1)
    expect(getData('userLocation')).toBe('118.62,29.05')
  })

  it('is the one that the customer has chosen', async () => {
    saveData('isMyAddress', true)
    saveData('userLocation', '5,6')
    expect(await getLocationMain()).toBe('5,6')
    expect(locate).not.toHaveBeenCalled()
  })

  it.each([true, false])('is their own again after a zone of points (chosen: %s)', isChosen => {
    keep({ userLocation: '5,6', isMyAddress: isChosen })
    useStore().enterZone({ zone_id: 102 })
    placeInZone(102, '7,8')
    saveData('isMyAddress', true)
    // A second place in the same zone must not overwrite what was kept at the first. Leaving has
    // to bring back '5,6' and the flag as they were before '7,8'.
    placeInZone(102, '8,9')
    useStore().enterZone({ zone_id: 101 })
    leavePlaceInZone()
    expect([getData('userLocation'), getData('isMyAddress')]).toEqual(['5,6', isChosen])
  })

  it('is the one that the customer chooses while the phone is still searching', async () => {
    keep({ zoneListMode: 'hand' })
    // The first round has the phone succeed, the second has it fail. The choice is saved after the
    // search began and must win both times, over the found position as well as over the fallback.
    for (const answer of [found, undefined]) {
      if (!answer) locate.mockRejectedValue(new Error('timeout'))
      saveData('isMyAddress', false)
      const searching = getLocationMain()
      saveData('isMyAddress', true)
      saveData('userLocation', '5,6')
      expect(await searching).toBe('5,6')
      expect(getData('userLocation')).toBe('5,6')
    }
    expect(modals.value).toEqual([])
  })

  // A stored position comes before the zone's: with '3,4' saved the answer is '3,4', without it
  // '1,2'. The failure shows only in the result, which resolves and opens no dialog.
  it.each([
    ['the last one', 'timeout', { userLocation: '3,4' }, 0, '3,4'],
    ['the middle of the zone', 'timeout', {}, 0, '1,2'],
    ['the last one, asked too often', '频繁调用', { zoneListMode: 'hand' }, -1, '1,2'],
  ])('is otherwise %s', async (_, message, stored, status, location) => {
    keep(stored)
    locate.mockRejectedValue(new Error(message))
    expect(await getLocationOnce()).toEqual({ status, location })
    expect(modals.value).toEqual([])
  })

  it('is the last one while the customer refuses', async () => {
    saveData('appGetLocation', false)
    const location = getLocationMain()
    // Read without waiting, so the dialog has to be open by the time `getLocationMain` returns its
    // promise.
    modals.value[0].close({ cancel: true })
    expect(await location).toBe('1,2')
    expect(locate).not.toHaveBeenCalled()
  })

  it.each([
    [true, '手机GPS功能未开启，请开启后重试', '重试'],
    [false, '小程序未授权定位，请开启授权后重试', '前往开启'],
  ])('that an operator needs is asked for again (allowed: %s)', async (allowed, content, text) => {
    vi.mocked(position.mayLocate).mockResolvedValue(allowed)
    // With this set there is no fallback: the result is empty although the zone has a coordinate.
    saveData('agency', { force_location: 1 })
    // Fails only once, so that trying again after the dialog finds the position.
    locate.mockRejectedValueOnce(new Error('off'))
    expect(await getLocationMain()).toBe('')
    expect(useStore().locationFailModalContent).toBe(content)
    expect(modals.value[0]).toMatchObject({ title: '定位失败', content, confirmText: text })
    modals.value[0].close({ confirm: true })
    if (allowed) {
      await vi.waitFor(() => expect(getData('userLocation')).toBe('118.62,29.05'))
      expect(useStore().locationFailModalContent).toBe('')
    } else {
      // Where locating isn't allowed, confirming leads to a further dialog that can't be
      // cancelled, not to a new search.
      await vi.waitFor(() => expect(modals.value[0]?.showCancel).toBe(false))
      expect(useStore().isRegainLocation).toBe(true)
    }
  })
})
