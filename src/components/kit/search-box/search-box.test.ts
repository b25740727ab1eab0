// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import SearchBox from './search-box.vue'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/**
 * Enters the word as it grows ("a", "ab", "abc"), with 80 ms after each letter, the last included.
 */
async function type(props: InstanceType<typeof SearchBox>['$props'], ...letters: string[]) {
  const box = mount(SearchBox, { props })
  for (const [index] of letters.entries()) {
    await box.get('input').setValue(letters.slice(0, index + 1).join(''))
    vi.advanceTimersByTime(80)
  }
  return box
}

// Letters come at 0, 80, 160 and 240 ms. With `every` at 150 the first search finds "ab", since
// "c" is yet to come, and a later one finds the whole word. With `quiet` at 100 no gap is long
// enough until typing ends. With neither, typing alone never searches.
it.each([
  [{}, []],
  [{ every: 150 }, ['ab', 'abcd']],
  [{ quiet: 100 }, ['abcd']],
])('typing with %o searches for %o', async (props, searches) => {
  const box = await type(props, 'a', 'b', 'c', 'd')
  vi.advanceTimersByTime(500)
  expect(box.emitted('search') ?? []).toEqual(searches.map(text => [text]))
})

// The confirmation comes at 160 ms, before the 300 are over, so the search that was still waiting
// has to be dropped.
it('searches at once when confirmed, and not again', async () => {
  const box = await type({ every: 300 }, 'a', 'b')
  await box.get('form').trigger('submit')
  vi.advanceTimersByTime(500)
  expect(box.emitted('search')).toEqual([['ab']])
})

// Both controls empty the box and report `clear`, even though no search has gone out yet.
it.each(['[aria-label=清空]', '.cancel'])('drops the search under way on %s', async control => {
  const box = await type({ every: 300, cancellable: true }, 'a')
  await box.get(control).trigger('click')
  vi.advanceTimersByTime(500)
  expect(box.emitted()).toMatchObject({ clear: [[]], 'update:modelValue': [['a'], ['']] })
  expect(box.emitted('search')).toBeUndefined()
})

// Erasing a word that was only typed is no clearing. After a confirmed search it is, and
// `searched` becomes empty as well.
it('counts as cleared once the word that was searched for is erased', async () => {
  const box = await type({}, 'a', 'b')
  await box.get('input').setValue('')
  expect(box.emitted('clear')).toBeUndefined()
  await box.get('input').setValue('ab')
  await box.get('form').trigger('submit')
  await box.get('input').setValue('')
  expect(box.emitted()).toMatchObject({ clear: [[]], 'update:searched': [['ab'], ['']] })
})
