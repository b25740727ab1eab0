// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { StepEnded } from '@/api/service'
import { notice } from '@/platform/dialog/dialog'
import { useDraft } from './draft'

/** An order of pieces at 3 yuan each. */
function begin() {
  // Takes the piece count at each pricing, so a test can tell which changes were priced and which
  // were skipped.
  const priced: number[] = []
  const draft = useDraft(
    { pieces: 1, total: 3 as number | undefined },
    {
      // Needs no `isLast`, because it writes the total without waiting, so no later change can
      // come in between.
      async price(order) {
        priced.push(order.pieces)
        order.total = order.pieces * 3
      },
      dropPrice: order => (order.total = undefined),
    },
  )
  const sent = vi.fn()
  const steps = {
    check: vi.fn(),
    confirm: async () => {},
    // Looks `confirm` up on `steps` when it runs, so a test can replace it after `begin`. `sent`
    // comes after `assure` and stays uncalled if that throws.
    async send(assure: () => void) {
      await steps.confirm()
      assure()
      sent()
    },
  }
  return { ...draft, priced, steps, sent }
}

/**
 * A reply that comes when the test calls `arrive`. The promise must be built first, since its
 * executor is what assigns `arrive`.
 */
function slow() {
  let arrive!: () => void
  return { reply: new Promise<void>(resolve => (arrive = resolve)), arrive }
}

it('keeps changes in their order however slow one is, prices the last and only then sends it', async () => {
  const { order, change, submit, priced, steps, sent } = begin()
  const { reply, arrive } = slow()
  // The second edit queues behind this one, so 1 becomes 2 and then 10. Run at once, it would give
  // 5, which the late 2 would overwrite.
  change(draft => reply.then(() => (draft.pieces = 2)))
  change(draft => (draft.pieces *= 5))
  steps.check.mockImplementation(() => expect(order.total).toBe(30))
  const tap = submit(steps)
  expect(notice.value?.text).toBe('计算中...')
  arrive()
  await tap
  expect([order, priced]).toEqual([{ pieces: 10, total: 30 }, [10]])
  expect(notice.value).toBeUndefined()
  expect(sent).toHaveBeenCalledOnce()
})

// `replies[0]` belongs to the price for 2 pieces and `replies[1]` to that for 3. Answering them in
// reverse shows that a price counts by its change, not by its arrival.
it('takes the next change while a price is on its way, and drops that price', async () => {
  const replies: ((total: number) => void)[] = []
  const { order, change, isPricing } = useDraft(
    { pieces: 1, total: undefined as number | undefined },
    {
      async price(order, isLast) {
        const total = await new Promise<number>(resolve => replies.push(resolve))
        if (isLast()) order.total = total
      },
      dropPrice: order => (order.total = undefined),
    },
  )
  for (const pieces of [2, 3]) {
    change(order => (order.pieces = pieces))
    // Holds without waiting: with no slow edit ahead, `change` runs the edit before its first
    // pause.
    expect(order.pieces).toBe(pieces)
    await vi.waitFor(() => expect(replies).toHaveLength(pieces - 1))
  }
  replies[1](9)
  await vi.waitFor(() => expect(order.total).toBe(9))
  // The first request is still unanswered here. Its change ended when the second one overtook it,
  // so it no longer counts as under way.
  await vi.waitFor(() => expect(isPricing.value).toBe(false))
  replies[0](6)
  // A timer fires after the pending promise callbacks, so the late 6 has had its chance to be
  // written.
  await new Promise(resolve => setTimeout(resolve))
  expect(order.total).toBe(9)
})

it('holds no price after a change that failed half way, and takes the next one', async () => {
  const { order, change } = begin()
  const failing = change(draft => {
    draft.pieces = 2
    throw new StepEnded()
  })
  await expect(failing).rejects.toBeInstanceOf(StepEnded)
  expect(order.total).toBeUndefined()
  // A change without an edit just prices again. The failed edit had already set 2 pieces, hence 6.
  await change()
  expect(order.total).toBe(6)
})

it('sends no order whose form has closed while it asked for what was lacking', async () => {
  // The draft takes the scope it is created in as its form, and stopping that scope closes it.
  const form = effectScope()
  const { submit, obtain, steps } = form.run(begin)!
  const { reply, arrive } = slow()
  // The first call fails, which leaves the question open, so `submit` asks again and waits for
  // `reply`.
  const ask = vi.fn(() => reply).mockRejectedValueOnce(new StepEnded())
  await expect(obtain(ask)).rejects.toThrow()
  const tap = submit(steps)
  form.stop()
  arrive()
  await expect(tap).rejects.toBeInstanceOf(StepEnded)
  expect(steps.check).not.toHaveBeenCalled()
})

it('does not send an order that changed while the customer was asked', async () => {
  const { change, submit, steps, sent } = begin()
  // Changes the order between `check` and `assure`, so the count of changes no longer matches the
  // one `submit` remembered.
  steps.confirm = async () => void (await change(draft => (draft.pieces = 2)))
  await expect(submit(steps)).rejects.toBeInstanceOf(StepEnded)
  expect(notice.value?.text).toBe('订单有变动，请确认后重新提交')
  expect(sent).not.toHaveBeenCalled()
})
