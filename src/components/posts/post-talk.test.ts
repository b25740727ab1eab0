// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { campus, readPost } from '@/modules/posts'
import PostTalk from './post-talk.vue'

// The component is mounted without a Pinia plugin, so a store used while rendering has to come
// from this active one.
setActivePinia(createPinia())

/**
 * Goes through `readPost`, so the cases describe a post as the server sends it and cover the
 * reading, too.
 */
function shown(sent: object, isWhole = false) {
  const post = readPost(sent)
  return mount(PostTalk, { props: { board: campus, post, isWhole } })
}

const said = (count: number) => Array.from({ length: count }, (_, id) => ({ id, content: '好' }))

// With four comments all are listed and the link still appears; of six only five are listed. The
// whole post lists all six and needs no link.
it.each([
  [3, false, 3, false],
  [4, false, 4, true],
  [6, false, 5, true],
  [6, true, 6, false],
])('of %d comments (whole: %s) it shows %d', (count, isWhole, rows, leadsOn) => {
  const talk = shown({ comments: said(count) }, isWhole)
  expect(talk.findAll('li')).toHaveLength(rows)
  expect(talk.text().includes('查看更多')).toBe(leadsOn)
})

// The number 7 and the text '7' are the same person. Two missing ids, or two zeros, are not, or
// else comments by unknown people would be marked as the publisher's.
it.each([
  [{ uid: 7 }, { uid: '7' }, true],
  [{ uid: 7 }, { uid: 8 }, false],
  [{}, {}, false],
  [[], null, false],
  [{ uid: 0 }, { uid: 0 }, false],
])('marks the publisher’s comments: %j, written by %j', (member, user, isMarked) => {
  const talk = shown({ member, comments: [{ id: 1, content: '好', user }] })
  expect(talk.text().includes('发布者')).toBe(isMarked)
})

it.each([
  [{ is_anonymous: 1, user_name: '路人甲' }, '路人甲'],
  [{ is_anonymous: 1, user_name: '' }, '微信用户'],
  [{ is_anonymous: 0, user_name: '' }, '云小澜'],
])('names the publisher of %j as %s below it, too', (post, name) => {
  // The first comment is by the publisher and the second by somebody else, whose nickname must
  // stay as it is even when the post is anonymous.
  const [member, friend] = [
    { uid: 7, nick_name: '云小澜' },
    { uid: 8, nick_name: '林国平' },
  ]
  const comments = [member, friend].map((user, id) => ({ id, content: '好', user }))
  const talk = shown({ ...post, member, comments })
  expect(talk.findAll('li b').map(by => by.text())).toEqual([name, '林国平'])
})
