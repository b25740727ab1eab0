// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { showModal } from './dialog'
import ModalDialog from './modal-dialog.vue'

it('stays until it is answered, even if the browser closes it', async () => {
  const box = mount(ModalDialog, { attachTo: document.body }).get('dialog')
  const answer = showModal({ content: '维护中', showCancel: false })
  await flushPromises()
  // Closing the element directly passes the buttons by, so no answer is given. After the flush the
  // dialog must be open again, because the promise still waits for the click below.
  box.element.close()
  await flushPromises()
  expect(box.element.open).toBe(true)
  await box.get('button').trigger('click')
  expect((await answer).confirm).toBe(true)
  await flushPromises()
  expect(box.element.open).toBe(false)
})
