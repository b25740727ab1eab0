/*
 * Checks how remark phrases are added to a text, learned into storage and read back.
 */
import { expect, it } from 'vitest'
import { getData, saveData } from '@/platform/storage'
import { learnPhrases, ownPhrases, withPhrase } from './phrases'

const long = (length: number) => '字'.repeat(length)

// The phrase and its comma take four characters: 96 makes 100 and fits, 97 would make 101.
it.each([
  ['', '不要辣'],
  ['少放油', '少放油，不要辣'],
  [long(96), long(96) + '，不要辣'],
  [long(97), undefined],
])('adds a phrase whole or not at all: %s', (text, longer) => {
  expect(withPhrase(text, '不要辣')).toBe(longer)
})

// Both kinds of comma separate phrases, and repeated ones are stored once. Spaces count, so " 不要辣"
// differs from "不要辣".
it.each([
  ['', '放门口,别敲门，多给筷子，放门口', '["放门口","别敲门","多给筷子"]'],
  ['["别敲门"]', '放门口，别敲门，不要辣， 不要辣', '["别敲门","放门口"," 不要辣"]'],
  ['', '不要辣，少放油，, ，', ''],
  ['', '', ''],
])('with %j stored, learns from %j', (before, text, after) => {
  saveData('historyOrderRemark', before)
  learnPhrases(text)
  expect(getData('historyOrderRemark')).toBe(after)
})

it.each([
  ['["放门口', []],
  ['{"a":1}', []],
  ['["放门口",null,{}]', ['放门口']],
])('reads what is sound of the stored phrases %s', (stored, phrases) => {
  saveData('historyOrderRemark', stored)
  expect(ownPhrases()).toEqual(phrases)
})
