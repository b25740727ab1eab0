// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { give, peek, take } from '.'

// The value is 0 on purpose: a falsy value still counts as present, and only the second `take`
// finds nothing.
it('is there for every look, until somebody takes it', () => {
  give('limitTimestamp', 0)
  expect([peek('limitTimestamp'), take('limitTimestamp'), take('limitTimestamp')]).toEqual([
    0,
    0,
    undefined,
  ])
})

// The text goes straight into the storage, since `give` wouldn't accept these types. One has null
// for a shop, the other a text where a list of pictures belongs.
it.each([
  ['orderInfo', '{"id":5,"shops":[null]}'],
  ['cacheExpressList', '[{"imageList":"a.png"}]'],
] as const)('counts a value of the wrong shape as absent: %s', (key, text) => {
  localStorage.setItem('tovira.' + key, text)
  expect(take(key)).toBeUndefined()
})

it('knows the address chosen on the home as a former build has stored it', () => {
  localStorage.setItem('tovira.homeAddress', '2')
  expect(peek('homeAddress')).toMatchObject({ addressId: 2 })
})

// Draft 7 loses its tags and the picture that is a bare text but keeps the rest, while draft 8 is
// no record and goes entirely.
it('leaves out of a draft only what doesn’t fit', () => {
  const pictures = [{ shown: 'a.png' }, 'b.png']
  const draft = { name: '夜跑', tags: [5], pictures }
  localStorage.setItem('tovira.activityDrafts', JSON.stringify({ 7: draft, 8: 'x' }))
  expect(peek('activityDrafts')).toEqual({ 7: { name: '夜跑', pictures: [pictures[0]] } })
})

it('shows what a checkout knows of the fee, although its server writes no route as an empty list', () => {
  give('feeDetail', { roads: [] as never, sumRiderFee: 2 })
  expect(take('feeDetail')).toEqual({ sumRiderFee: 2 })
})
