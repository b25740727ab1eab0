// @vitest-environment happy-dom
import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { getZoneByPid } from '@/api/api-list'
import { useRegions } from '.'

// Vitest lifts this above the imports, so useRegions gets the mock as well.
vi.mock('@/api/api-list', () => ({ getZoneByPid: vi.fn() }))

/**
 * Each key is a parent's id, 0 being the top, and names double as ids. 望海 has an empty list to
 * stand for a city without districts.
 */
const tree: Record<string, string[]> = {
  0: ['江南', '海东'],
  江南: ['云澜', '青溪'],
  海东: ['望海'],
  云澜: ['澜江', '书院'],
  青溪: ['东湖'],
  望海: [],
}

const reply = (pid: unknown) => ({
  status: 1,
  msg: '',
  data: tree[String(pid)].map(name => ({ id: name, name })),
})

const ask = vi.mocked(getZoneByPid)
// The reset also removes implementations and call counts left by an earlier test, such as the
// answers that one of them holds back.
beforeEach(() => {
  ask.mockReset().mockImplementation(async fields => reply(fields?.pid) as never)
})

const names = (regions: ReturnType<typeof useRegions>) => regions.picked().map(({ name }) => name)

// Each column costs one request, because its first entry is the parent that the next column asks
// for.
it.each([
  [1, ['江南'], 1],
  [2, ['江南', '云澜'], 2],
  [3, ['江南', '云澜', '澜江'], 3],
])('with %i columns begins with %j', async (depth, picked, requests) => {
  const regions = useRegions(depth)
  await flushPromises()
  expect(names(regions)).toEqual(picked)
  expect(ask).toHaveBeenCalledTimes(requests)
})

it('lists below each choice what lies in it, and nothing else', async () => {
  const regions = useRegions(3)
  await flushPromises()
  regions.chosen[2] = '书院'
  // Nothing lies to the right of the last column, so no request goes out and the count stays at 3.
  regions.follow(2)
  expect([names(regions), ask.mock.calls.length]).toEqual([['江南', '云澜', '书院'], 3])

  regions.chosen[1] = '青溪'
  regions.follow(1)
  // Checked before the answer arrives: the district column is emptied at once, so the old 书院 no
  // longer shows although its id is still in `chosen`.
  expect([regions.state, names(regions)]).toEqual(['loading', ['江南', '青溪']])
  await flushPromises()
  expect(names(regions)).toEqual(['江南', '青溪', '东湖'])

  regions.chosen[0] = '海东'
  regions.follow(0)
  await flushPromises()
  expect([regions.state, names(regions)]).toEqual(['complete', ['海东', '望海']])
})

it('never mixes two provinces, whichever answer comes last', async () => {
  const regions = useRegions(2)
  await flushPromises()
  // Each entry releases one held answer, which lets the test set the order of arrival.
  const answers: (() => void)[] = []
  ask.mockImplementation(
    fields => new Promise(resolve => answers.push(() => resolve(reply(fields?.pid) as never))),
  )
  for (const province of ['海东', '江南']) {
    regions.chosen[0] = province
    regions.follow(0)
  }
  // The answer for 江南, the later choice, arrives first. The one for 海东 then belongs to an outdated
  // fill and must be dropped.
  for (const answer of answers.reverse()) {
    answer()
    await flushPromises()
  }
  expect(names(regions)).toEqual(['江南', '云澜'])
})

it('can begin anew after a failure', async () => {
  // Rejects one request only, so the second load gets its answer from the tree.
  ask.mockRejectedValueOnce(new Error('no line'))
  const regions = useRegions(1)
  await flushPromises()
  expect(regions.state).toBe('failed')
  regions.load()
  await flushPromises()
  expect(names(regions)).toEqual(['江南'])
})
