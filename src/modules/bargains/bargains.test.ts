/*
 * Checks what a bargain shows: the amount still to cut, the percentage reached, and whether its
 * button is active.
 */
import { expect, test } from 'vitest'
import { cutButton, leftToCut, percentCut } from '.'

// Amounts count in cents: 1.1 less 0.2 leaves 90, of which 60 are cut, so 0.30 is left and 67
// percent is done.
test.each([
  ['nothing cut yet', [39.9, 9.9, 0], ['30.00', 0]],
  ['amounts as text, which floating point would miss', ['1.1', '0.2', '0.6'], ['0.30', 67]],
  ['all cut off', ['39.90', '9.90', '30.00'], ['0.00', 100]],
  ['more than there was to cut', [10, 1, 12], ['0.00', 100]],
  ['a price that can’t fall', [10, 10, 0], ['0.00', 100]],
])('%s', (_, [price, min_price, bargain_price], shown) => {
  const task = { good: { id: 1, price }, min_price, bargain_price }
  expect([leftToCut(task), percentCut(task)]).toEqual(shown)
})

// An ended bargain outranks a cut already made, and status 2 counts as running.
test.each([
  ['a friend', [1, 0, false], true, '帮忙'],
  ['its owner', ['1', '0', true], true, '邀请'],
  ['a visitor', [1, undefined, false], true, '帮忙'],
  ['who has cut', [1, '1', false], false, '砍过'],
  ['anybody once it has ended', ['0', 1, true], false, '结束'],
  ['a friend in a state that the app doesn’t know', [2, 0, false], true, '帮忙'],
] as const)('the button for %s', (_, [status, is_user_bargain, isOwner], isActive, text) => {
  const button = cutButton({ status, is_user_bargain }, isOwner)
  expect(button).toEqual({ isActive, text: expect.stringContaining(text) })
})
