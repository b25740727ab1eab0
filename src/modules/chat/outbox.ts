/*
 * Keeps unconfirmed messages in one stored list shared by all groups and customers. Reading
 * narrows it to one chat, while put and drop write back the whole list.
 */
import { getData, saveData } from '@/common/fun'
import { same } from '@/common/values'
import type { Code } from '@/store/types'
import { readMessage } from './content'
import type { Entry } from './conversation'

declare module '@/platform/storage' {
  interface Stored {
    /** Messages that the server has not confirmed yet. They outlast a reload. */
    chatOutbox: Entry[]
  }
}

const all = () => getData('chatOutbox') || []

export const outbox = {
  // An entry that readMessage can't read is left out here but stays in storage.
  of: (group_id: Code, uid: Code): Entry[] =>
    all()
      .filter(entry => same(entry.group_id, group_id) && same(entry.uid, uid))
      .flatMap(entry => readMessage(entry) ?? [])
      .map(entry => ({ ...entry, isLoad: true })),

  put: (copy: Entry) => saveData('chatOutbox', [...all(), copy]),

  drop(copies: Entry[]) {
    const uuids = copies.map(({ uuid }) => uuid)
    // With nothing to drop, storage isn't rewritten.
    if (uuids.length)
      saveData(
        'chatOutbox',
        all().filter(({ uuid }) => !uuids.includes(uuid)),
      )
  },
}
