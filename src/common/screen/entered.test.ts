// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it } from 'vitest'
import ScreenStack from '@/platform/stack/screen-stack.vue'
import { back, push, relaunch, start, top } from '@/platform/stack/stack'
import { useStore } from '@/store'
import { useEntered, useHanded } from '.'
import { give, peek, take } from '../hand-over'
import { keepRecordsOf } from '../session/personal'

type Form = ReturnType<typeof useEntered<'identityDrafts'>>

/** What the next form is for, and those that were opened, the last one at the end. */
let of = ''
let until: 'sent' | 'closed' = 'sent'
/**
 * Closed forms stay in this list, so a test can still act through one whose screen has gone.
 */
const forms: Form[] = []
const given: unknown[] = []

const FormScreen = {
  setup() {
    // Both `of` and `until` are read when a form is set up, so a test has to set them before it
    // opens the screen.
    forms.push(useEntered('identityDrafts', { realname: '', phone: '' }, { of, until }))
    given.push(useHanded('limitTimestamp'))
    return () => null
  },
}

start({
  load: async path => (/index|login/.test(path) ? { render: () => null } : FormScreen),
  beforeRelaunch() {},
  firstScreen: () => '/pages/index/index',
})
mount(ScreenStack)

/**
 * Screens load asynchronously, so each step is followed by a flush; without it the next line could
 * run before the form is set up or gone.
 */
async function go(step: () => unknown) {
  step()
  await flushPromises()
}
/** Two screens, as none is opened over itself. */
const open = () =>
  go(() =>
    push(top.value!.route.path.includes('set') ? '/pagesVip/level-detail' : '/pages/user/set'),
  )
const phones = () => forms.map(({ value }) => value.phone)
const stored = () => peek('identityDrafts')

beforeEach(async () => {
  // Going home comes first, so that the forms of the last test are closed before the storage and
  // the lists are emptied.
  await go(() => relaunch('/pages/index/index'))
  localStorage.clear()
  forms.length = given.length = 0
  of = ''
  until = 'sent'
})

it('is one value in all forms for the same thing, by any road, until it is sent', async () => {
  await open()
  forms[0].value.phone = '138'
  await open()
  // The second form opens with the "138" of the first, and its added "0" shows in both. The third
  // is for something else and starts blank.
  forms[1].value.phone += '0'
  of = 'another'
  await open()
  expect(phones()).toEqual(['1380', '1380', ''])

  await go(() => back(3))
  of = ''
  await open()
  // All three forms were closed, yet the draft is back, since with "sent" closing doesn't end it.
  // Below, `forget` in the fifth form also blanks the fourth, which is still open beneath it.
  expect(forms[3].value.phone).toBe('1380')
  await open()
  await go(() => forms[4].forget())
  expect([...phones().slice(3), stored()]).toEqual(['', '', undefined])
})

it('is empty again when an answer comes after the form that has sent it was closed', async () => {
  await open()
  forms[0].value.phone = '138'
  await go(() => back())
  await open()
  // The first form is already closed, but its `forget` still clears the draft that the second one
  // shows.
  forms[0].forget()
  expect(phones()).toEqual(['', ''])
})

it('is a correction only until the last form for it closes', async () => {
  until = 'closed'
  await open()
  forms[0].value.realname = '王'
  await open()
  await go(() => back())
  // One form for the same thing is still open, so the draft outlives the closing of the other.
  expect(stored()).toEqual({ '': { realname: '王', phone: '' } })
  await go(() => back())
  expect(stored()).toBeUndefined()
})

it('stays when the customer is sent to log in, which closes the form', async () => {
  until = 'closed'
  useStore().userInfo = { login: true, token: 'old' }
  await open()
  forms[0].value.realname = '王'
  // Unlike in the test before, the sign-in changes between the opening of the form and its
  // closing. That is what the draft has to survive, although `until` is "closed".
  useStore().userInfo = {}
  await go(() => push('/pagesLogin/login/login'))
  useStore().userInfo = { login: true, token: 'new' }
  await go(() => relaunch('/pages/index/index'))
  expect(stored()).toBeDefined()
})

it('stores only what differs from the blank form', async () => {
  await open()
  const isEntered = async (phone: string) => {
    await go(() => (forms[0].value.phone = phone))
    return stored() !== undefined
  }
  // Opening a form stores nothing by itself, and emptying the only filled field removes the draft
  // again.
  expect(stored()).toBeUndefined()
  expect(await isEntered('138')).toBe(true)
  expect(await isEntered('')).toBe(false)
})

it.each([
  ['lacks a field', { realname: '王' }],
  ['has one of another shape', { realname: '王', phone: ['138'] }],
])('takes over what fits of a draft that %s', async (_, draft) => {
  // Written straight to storage, as a draft from earlier would be found. The name is kept in both
  // cases, while a phone that is missing or an array falls back to the blank one.
  localStorage.setItem('tovira.identityDrafts', JSON.stringify({ '': draft }))
  await open()
  expect(forms[0].value).toEqual({ realname: '王', phone: '' })
})

it('is gone from open forms, too, once somebody else has signed in', async () => {
  keepRecordsOf(1)
  await open()
  await go(() => (forms[0].value.realname = '上一位'))
  // This holds on to the first customer's object, so that the write after the change of customer
  // goes to it. That write must neither show in the open form nor bring the draft back to storage.
  const { value } = forms[0]
  await go(() => keepRecordsOf(2))
  // An upload of theirs may still end.
  await go(() => (value.phone = '138'))
  expect([forms[0].value, stored()]).toEqual([{ realname: '', phone: '' }, undefined])
})

it('holds what the opener gave over a reload, for each of two screens of a kind', async () => {
  give('limitTimestamp', 1)
  await open()
  give('limitTimestamp', 2)
  await open()
  // Each screen got its own value, and `peek` gives that of the top one. Going back uncovers the
  // first screen's 1 again, and once both are closed nothing is left to take.
  expect([...given, peek('limitTimestamp')]).toEqual([1, 2, 2])
  await go(() => back())
  expect(peek('limitTimestamp')).toBe(1)
  await go(() => back())
  expect(take('limitTimestamp')).toBeUndefined()
})
