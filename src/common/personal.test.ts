/*
 * Checks that saved personal data outlasts a login by the same customer but is gone once another
 * one logs in, with storage cleared before each test so that no earlier owner counts.
 */
import { beforeEach, expect, it } from 'vitest'
import { clearData, getData, saveData } from '@/platform/storage'
import { forgetPerson, keepRecordsOf } from './personal'

const search = () => getData<string[]>('historyhSearchWords')

beforeEach(clearData)

it('hands a phone on without what the former customer left', () => {
  saveData('historyhSearchWords', ['奶茶'])
  keepRecordsOf(1)
  expect(search(), 'gathered before the login').toEqual(['奶茶'])
  // The id was a number before and is text here, and both must count as one customer.
  keepRecordsOf('1')
  expect(search(), 'the same customer again').toEqual(['奶茶'])
  keepRecordsOf(2)
  expect(search(), 'another customer').toBe('')
})

it('leaves a signed-out phone to whoever comes next', () => {
  keepRecordsOf(1)
  forgetPerson()
  saveData('historyhSearchWords', ['面条'])
  keepRecordsOf(2)
  expect(search()).toEqual(['面条'])
})
