/*
 * Checks what follows a change to a zone that has an app of its own: whether `eGotoZone` reports
 * screens here, and whether the zone list is opened. Each row answers the dialog and lets the
 * other app open or fail.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { apiZoneChange } from '@/api/api-list'
import { modals } from '@/platform/dialog/dialog'
import { once } from '@/platform/events'
import { messenger, MessengerError } from '@/platform/messenger'
import { goZoneList } from '../fun/navigation'
import { afterZoneChange } from './zone-change'

vi.mock('@/api/api-list', async load => ({
  ...(await load<object>()),
  apiZoneChange: vi.fn(),
  wechatPublisherSetting: vi.fn(async () => {}),
}))
vi.mock('../records', async load => ({
  ...(await load<object>()),
  getSettings: vi.fn(async () => {}),
  getSpecialSetting: vi.fn(async () => {}),
  renewSettings: vi.fn(async () => {}),
}))
vi.mock('../fun/navigation', async load => ({ ...(await load<object>()), goZoneList: vi.fn() }))

const open = vi.spyOn(messenger, 'openMiniProgram')

beforeEach(() => vi.clearAllMocks())

// The last column holds `opens` and the number of calls to `goZoneList`. With `force_jump` 0, a
// refusal or a failure to open leads to the list once. With 1, `opens` is false and the list stays
// closed even on failure.
it.each([
  ['is opened', 0, { confirm: true }, true, [true, 0]],
  ['is refused', 0, { cancel: true }, true, [true, 1]],
  ['does not open', 0, { confirm: true }, false, [true, 1]],
  ['does not open, though the zone is only there', 1, { confirm: true }, false, [false, 0]],
])('has another zone chosen as needed if its app %s', async (_, force_jump, answer, works, end) => {
  const mini_jump = { notice_content: '是否前往？', force_jump }
  vi.mocked(apiZoneChange).mockResolvedValue({ status: 1, msg: '', data: { mini_jump } })
  if (works) open.mockResolvedValue()
  else open.mockRejectedValue(new MessengerError('-8', ''))
  // The listener has to be there before the change runs. `opens` is wrapped in an object, so
  // awaiting the event doesn't wait for the customer's answer, which comes later.
  const told = new Promise<{ opens: Promise<boolean> }>(resolve => once('eGotoZone', resolve))
  await afterZoneChange()
  modals.value[0].close(answer)
  expect([await (await told).opens, vi.mocked(goZoneList).mock.calls.length]).toEqual(end)
})
