/*
 * Pins down what readPost makes of replies in good and bad shape, and how its results feed
 * contactOf, isBlank and publisher. Input that can't be read must end as empty values and not as
 * an exception, since screens use the fields without checks.
 */
import { expect, it } from 'vitest'
import { contactOf, isBlank, readPost } from './read-post'
import { publisher } from './publisher'
import { statusObj } from './status'

const entry = (key: string, value: unknown) => ({ form_id: key, key, value })

it('reads codes as numbers or text, and lists that are kept as JSON text', () => {
  const post = readPost({
    id: 1,
    status: '20',
    is_task: '1',
    contents: [
      entry('image', '["/a.png","/b.png"]'),
      entry('connect_input', '{"value":"13900007100","phone_is_wx_num":true}'),
      entry('title', '租房'),
      { ...entry('licence', '["/c.png"]'), assembly: { type: 'image' } },
    ],
  })
  expect(post).toMatchObject({ status: 20, is_task: true, refund_status: 0, member: {}, tags: [] })
  // The contact entry has neither text nor pictures, so its place shows an empty list. The licence
  // entry counts as pictures because of its assembly type, as its key says nothing of the kind.
  expect(post.contents.map(({ text, pictures }) => text || pictures)).toEqual([
    ['/a.png', '/b.png'],
    [],
    '租房',
    ['/c.png'],
  ])
  expect(contactOf(post)).toBe('13900007100')
})

it.each([
  [entry('image', '["/a.png"')],
  [entry('image', '')],
  [entry('connect_input', 'phone')],
  [entry('connect_input', '{"value":""}')],
  [entry('title', null)],
  [entry('title', { text: 'x' })],
])('leaves out what it cannot read: %j', content => {
  expect(readPost({ contents: [content] }).contents.every(isBlank)).toBe(true)
})

it.each([
  null,
  'x',
  [],
  { contents: 'x', member: [], type: null, tags: '[', company: [], zans: {} },
])('makes an empty post of %j', sent => {
  const post = readPost(sent)
  expect([post.contents, post.tags, post.zans, post.member]).toEqual([[], [], [], {}])
  // The status of an empty post has no entry in statusObj, so looking up its words gives
  // undefined.
  expect([post.typeName, post.company, statusObj[post.status]]).toEqual(['', undefined, undefined])
})

// An anonymous writer's picture appears only beside a chosen name; without one, the general name
// stands alone. A post that isn't anonymous takes both from the member.
it.each([
  [0, '', 'face.png', '小满', 'face.png'],
  [1, '', 'face.png', '微信用户', ''],
  [1, '树洞', 'face.png', '树洞', 'face.png'],
  [1, '树洞', '', '树洞', ''],
])('signs a post: anonymous %s as "%s"', (is_anonymous, user_name, avatar_url, name, picture) => {
  const post = readPost({ is_anonymous, user_name, member: { nick_name: '小满', avatar_url } })
  expect(publisher(post)).toEqual({ name, picture })
})
