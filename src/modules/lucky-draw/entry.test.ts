/*
 * Feeds useWheelEntry faked configs and checks what load() resolves to.
 */
import { expect, it, vi } from 'vitest'
import { turntableConfig } from '@/api/api-list'
import { useWheelEntry } from './entry'

vi.mock('@/api/api-list', () => ({ turntableConfig: vi.fn() }))

// A null config passes the status test, as NaN is not 0, but has no show_page to match.
it.each([
  [{ status: 1, show_page: ['PAY'] }, true],
  [{ status: 1, show_page: ['MY'] }, false],
  [{ status: '0', show_page: ['PAY'] }, false],
  [null, false],
])('shows the lucky draw %j after paying: %s', async (data, shown) => {
  vi.mocked(turntableConfig).mockResolvedValue({ status: 1, msg: '', data })
  expect(await useWheelEntry('PAY').load()).toBe(shown)
})
