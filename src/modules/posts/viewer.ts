import { same } from '@/common/values'
import { useStore } from '@/store'
import type { Code } from '@/store/types'

/** Visitors and closed accounts have no uid, and are nobody. */
export const isSamePerson = (uid?: Code, other?: Code) => Boolean(Number(uid)) && same(uid, other)

export const isViewer = (uid?: Code) => isSamePerson(uid, useStore().userInfo.uid)
