// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { StepEnded } from '@/api/service'
import { hideToast, modals, notice, showModal } from '@/platform/dialog/dialog'
import { submitted } from '.'

it.each([
  ['tells of a timeout', () => {}, '没有收到回复，可能已经提交'],
  ['adds nothing to a failure that has a dialog', () => void showModal({}), undefined],
])('a form %s', async (_, report, toast) => {
  // Dialogs and toast outlive a case, so leftovers from one could change the other's result.
  modals.value = []
  hideToast()
  // A plain `StepEnded`, unlike `SignedOut`, makes `answered` call `tellOfNoReply`, which shows
  // its toast only if no dialog is open.
  const send = async () => {
    report()
    throw new StepEnded()
  }
  await expect(submitted(send)).rejects.toBeInstanceOf(StepEnded)
  expect(notice.value?.text).toBe(toast)
})
