/*
 * Checks where taps on linked blocks lead, with navigation and the login check replaced by mocks.
 * The reset before each test leaves userIsLogin returning undefined, which counts as signed out.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { goto, urlAnalysis } from '@/common/fun'
import { userIsLogin } from '@/common/session'
import { blockHandlers } from './block-handlers'

vi.mock('@/common/fun', () => ({ goto: vi.fn(), urlAnalysis: vi.fn() }))
vi.mock('@/common/session', () => ({ userIsLogin: vi.fn() }))

beforeEach(() => void vi.resetAllMocks())

it.each(['tag_id=7', 'page:/list?tag_id=7&from=home', 'page:/list?from=home&tag_id=7'])(
  'opens the shops of the category %s without a login',
  async jump_address => {
    await blockHandlers.clickClassify({ jump_address, classify_title: 'A&B' })
    // The "&" in the title must be encoded, or it would begin a new parameter.
    expect(goto).toHaveBeenCalledWith('/pages/shop/type_list?tag_id=7&title=A%26B')
  },
)

// The exception for mini programs holds for clickItem, in any letter case, but not for
// clickClassify.
it.each([
  ['clickItem', 'page:/a', false, false],
  ['clickItem', 'page:/a', true, true],
  ['clickItem', 'AppId:wx1', false, true],
  ['clickClassify', 'appid:wx1', false, false],
] as const)('%s to %s, signed in: %s, is followed: %s', async (tap, link, signedIn, follows) => {
  vi.mocked(userIsLogin).mockResolvedValue(signedIn)
  await blockHandlers[tap]({ jump_address: link })
  expect(vi.mocked(urlAnalysis).mock.calls).toEqual(follows ? [[link]] : [])
})
