// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { useStore } from '@/store'
import type { Settings } from '@/store/types'
import QvGroupChat from './qv-group-chat.vue'

/**
 * Tells a missing card, 'none', from a card without tags, which gives an empty list.
 */
const tags = (type: string, settings: Settings) => {
  // Replaces the settings as a whole, so nothing is carried over from the case before.
  useStore().settings = { open_group_chat_my: '1', ...settings }
  const card = mount(QvGroupChat, { props: { type } })
  return card.find('button').exists() ? card.findAll('.tags > span').map(tag => tag.text()) : 'none'
}

// `open_group_chat_my` opens the card on `user-index` only. The official tag has its own switch
// and stands before the operator's tags, which are split at the commas.
it.each([
  [
    'user-index',
    { open_group_chat_tag: 1, group_chat_tags: '福利,抢券' },
    ['官方', '福利', '抢券'],
  ],
  ['user-index', { group_chat_tags: '福利' }, ['福利']],
  ['user-index', { group_chat_tags: '' }, []],
  ['index', { group_chat_tags: '福利' }, 'none'],
  ['elsewhere', {}, 'none'],
])('on %s with %o it has the tags %o', (type, settings, expected) => {
  expect(tags(type, settings)).toEqual(expected)
})
