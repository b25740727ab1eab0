/*
 * Compares the cards that `handleSharePath.init` builds with expected ones written out by hand. A
 * fixed customer, zone and invitation campaign are stored before each case, and the expected links
 * and titles use those same values. The table runs a kind through both modes; the cases after it
 * cover the signature in beta builds and the fallback picture.
 */
import { afterEach, beforeEach, expect, it } from 'vitest'
import { runMode } from '@/platform/run-mode'
import { saveData } from '@/platform/storage'
import { useStore } from '@/store'
import { keep } from '@/store/fixture'
import { handleSharePath, type ShareKind, type ShareRecord } from '.'

/**
 * `init` puts these four before a kind's own parameters. The links are compared as text, so their
 * order counts.
 */
const common = 'auth_id=demo&zone_id=12&is_share=true&market_invite_uid=5'

beforeEach(() => {
  saveData('auth_id', 'demo')
  keep({ zoneInfo: { id: 12 } })
  keep({ userInfo: { uid: 5 } })
  saveData('share_title', '邀请有礼')
  saveData('share_img', 'https://elsewhere/gift.jpg')
})

// Run mode and tab names outlast a case: with `IS_BETA` left at 1, later titles would carry the
// inviter's id.
afterEach(() => {
  runMode.IS_BETA = 0
  useStore().setTabNames([])
})

const cards: [ShareKind, ShareRecord | undefined, string, string | undefined, string][] = [
  ['index', undefined, '/pages/tabbar/rider-index', '邀请有礼', 'https://elsewhere/gift.jpg'],
  [
    'index',
    { title: '一起赚', image: 'https://elsewhere/a.jpg', invite_type: 'partner' },
    '/pages/tabbar/rider-index?invite_type=partner',
    '一起赚',
    'https://elsewhere/a.jpg',
  ],
  ['shop', { id: 7, name: '面馆' }, '/pages/index/index?shop_id=7&jumpType=shop', '面馆', ''],
  [
    'groupon-goods',
    { id: 3, good_id: 8, good: { title: '火锅' } },
    '/pages/shop/goods?good_id=8&groupon_open_id=3',
    '我正在拼单火锅，多人拼，超便宜',
    '',
  ],
  [
    'red-packet',
    { title: '红包', group_key: 'k' },
    'pagesRedPacket/red-packet-index/red-packet-index?group_key=k',
    '红包',
    '',
  ],
  ['club-index', undefined, '/pagesClub/club-index', undefined, ''],
  ['bargain-goods-list', { title: '砍价' }, '/pagesBargain/bargain-goods-list', '砍价', ''],
]

// The link is cut at `?` so that one row serves both modes: a friend's card has path and query
// joined, the other mode keeps them apart.
it.each(cards)('makes the card of %s', (kind, record, url, title, imageUrl) => {
  const [path, own] = url.split('?')
  const query = own ? `${common}&${own}` : common
  expect(handleSharePath.init(kind, record)).toEqual({ path: `${path}?${query}`, title, imageUrl })
  expect(handleSharePath.init(kind, record, 'friendsCircle')).toMatchObject({ path, query })
})

it('shares the home of an operator with takeaway, and names the inviter to testers', () => {
  runMode.IS_BETA = 1
  useStore().setTabNames(['wm'])
  expect(handleSharePath.init('index')).toMatchObject({
    path: `/pages/index/index?${common}`,
    title: '邀请有礼（邀请人UID：5）',
  })
  // This kind has no title, so the signature stands alone, without brackets.
  expect(handleSharePath.init('rider-index').title).toBe('邀请人UID：5')
})

it('has a picture of its own for a bargain', () => {
  expect(handleSharePath.init('bargainTask').imageUrl).toContain(
    '/fixed/buyer/bargain-share.png@!png',
  )
})
