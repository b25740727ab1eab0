/*
 * Checks the pure rules behind the review screens: how tags and text stay in step, when a review
 * is fixed, what is sent, and who may see or be reviewed. Replies mix numbers with text, as in '2'
 * and 1, so the rows also check that both are read alike.
 */
import { expect, it } from 'vitest'
import type { OrderReply } from '../orders'
import { readHub } from './hub'
import { isVisibleTo } from './published'
import { draftOf, holds, isFixed, reviewFields } from './review'
import { shopReview } from './shop-review'
import { flipTag, tagsFor, type Comment } from './tags'

// The taps are applied in turn, and a second tap on a tag takes it off again. Tags already in a
// loaded comment count as picked, so in the third row one tap removes 快速准时. `shown` lacks the
// comma that closes the last tag.
it.each([
  ['', ['快速准时', '礼貌热情'], '快速准时，礼貌热情，', '快速准时，礼貌热情'],
  ['', ['快速准时', '礼貌热情', '快速准时'], '礼貌热情，', '礼貌热情'],
  ['快速准时，辛苦了', ['快速准时'], '辛苦了', '辛苦了'],
  ['送达超时，', ['礼貌热情', '送达超时'], '礼貌热情，', '礼貌热情'],
])('turns the comment %j with the tags %j into %j', (start, taps, comment, shown) => {
  expect(taps.reduce<Comment>(flipTag, draftOf({ comment: start }))).toMatchObject({
    comment,
    shown,
  })
})

it('adds no tag that was typed already', () => {
  // The text holds the phrase but `tags` doesn't, so a tap only marks it as picked.
  const typed = { comment: '快速准时，', shown: '快速准时，', tags: [] }
  expect(flipTag(typed, '快速准时')).toMatchObject({ comment: '快速准时，', tags: ['快速准时'] })
})

it('offers blame up to two stars, and wants a comment on a shop up to three', () => {
  expect([2, 3].map(score => tagsFor(score)[0])).toEqual(['骚扰威胁', '风雨无阻'])
  // The lower of the two scores decides: 4 and 3 need a comment, 4 and 4 don't.
  const needs = (match_score: number, service_score: number) =>
    shopReview.needsComment!(draftOf({ match_score, service_score }))
  expect([needs(4, 3), needs(3, 5), needs(4, 4)]).toEqual([true, true, false])
})

// The deadline itself is still open, since 1000 > 1000 is false. A missing deadline leaves the
// review open, while '0' fixes it.
it.each([
  [undefined, false],
  [1000, false],
  ['999', true],
  ['0', true],
])('with effec_at %j, a review is fixed at second 1000: %j', (effec_at, fixed) => {
  expect(isFixed({ effec_at }, 1000)).toBe(fixed)
})

// A score of 0 or none becomes 5 in the draft, and that is what is sent.
it.each([
  [
    { match_score: 0, comment: null, images: '' },
    { match_score: 5, service_score: 5, comment: '', anonymous: 0, images: '' },
  ],
  [
    { match_score: '2', service_score: 1, comment: '凉了', anonymous: '1', images: 'a.png,b.png' },
    { match_score: 2, service_score: 1, comment: '凉了', anonymous: 1, images: 'a.png,b.png' },
  ],
])('sends %j back as %j', (reply, fields) => {
  const draft = draftOf(reply)
  const paths = draft.pictures.map(({ stored }) => stored!)
  expect(reviewFields(draft, paths)).toEqual(fields)
})

// The first row is held although the text was trimmed, a host was added and the pictures changed
// places. In the last row both written pictures are there, and only the count tells the reviews
// apart.
it.each([
  [{ comment: '好吃', images: ['https://img.example.com/b.png', 'a.png'] }, true],
  [{ comment: '难吃' }, false],
  [{ match_score: 4 }, false],
  [{ service_score: 4 }, false],
  [{ anonymous: 1 }, false],
  [{ images: 'a.png,c.png' }, false],
  [{ images: 'a.png,b.png,c.png' }, false],
])('a review that comes back with %j holds what was written: %j', (change, isHeld) => {
  const written = { comment: '好吃 ', images: 'a.png,b.png' }
  expect(holds({ ...written, ...change }, draftOf(written))).toBe(isHeld)
})

it.each([
  [{}, 1],
  [{ sec_rider: { uid: 2 } }, 2],
  [{ open_source: '1' }, undefined],
  [{ order_type: 2 }, undefined],
  [{ rider: {} }, undefined],
])('an order with %j has the runner %j to review', (more, uid) => {
  // `order_type` is text here, yet `readHub` compares it strictly with the number 1, so it relies
  // on `readOrder` to convert it.
  const order = { open_source: '0', order_type: '1', rider: { uid: 1 }, shops: [{}], ...more }
  expect(readHub(order as unknown as OrderReply).rider?.uid).toBe(uid)
})

// Without a customer id, a private review stays hidden before any ids are compared.
it.each([
  [undefined, { uid: 7 }, true],
  [7, { uid: '7', only_self: '1' }, true],
  [8, { uid: 7, only_self: 1 }, false],
  [undefined, { uid: '', only_self: 1 }, false],
])('shows customer %s the review %j: %s', (uid, review, isVisible) => {
  expect(isVisibleTo(uid, { match_score: 5, ...review })).toBe(isVisible)
})
