import { expect } from 'vitest'
import type { App } from '../app'
import type { Dice, Step } from './walk'

/** Something that the customer chooses on a form. */
export interface Choice {
  name: string
  /** Whether the form asks for it now. */
  when?: () => boolean
  /** Where the form shows it. */
  at: string
  /** What can be chosen, as the form shows it, with what is sent then. The form begins with the first. */
  options: Record<string, Record<string, string>>
  choose: (option: string) => Promise<unknown>
}

export const payment = ({ top }: App): Choice => ({
  name: 'payment',
  at: '.pay-type [aria-pressed=true]',
  options: { 微信支付: { pay_type: '0' }, 支付宝支付: { pay_type: '1' } },
  choose: way => top('.pay-type').getByText(way).click(),
})

/** Taps what an open sheet offers. */
export const sheetOf =
  ({ top }: App) =>
  (text: string) =>
    top('[role=dialog]').getByText(text).first().click()

/** When to deliver. `opens` is the row that asks for it, and `field` what is sent. */
export function deliveryTime(app: App, soonest: string, field: string, opens: () => Promise<void>) {
  const tomorrow = (hour: number) => ({
    [field]: String(new Date().setHours(24 + hour, 0, 0, 0) / 1000),
  })
  const sheet = sheetOf(app)
  return {
    options: { [soonest]: { [field]: '' }, '明天12:00': tomorrow(12), '明天18:00': tomorrow(18) },
    async choose(time: string) {
      const [, day = '今天', hour] = /(明天)?(.*)/.exec(time)!
      await opens()
      await sheet(day)
      await sheet(hour)
    },
  }
}

/** A form shows and sends what was chosen last, whatever happened in between. */
export function formWalk(app: App, { pick }: Dice, choices: readonly Choice[]) {
  const last = new Map(choices.map(({ name, options }) => [name, Object.keys(options)[0]]))
  const chosen = (name: string) => last.get(name)!
  const asked = () => choices.filter(({ when }) => !when || when())

  /** Something else than before. */
  const choose: Step = {
    name: 'choose',
    async do() {
      const { name, options, choose } = pick(asked())
      const option = pick(Object.keys(options).filter(option => option !== chosen(name)))
      await choose(option)
      last.set(name, option)
    },
  }

  async function shown({ name, at }: Choice) {
    const texts = await app
      .top(at)
      .evaluateAll(parts =>
        (parts as HTMLTextAreaElement[]).map(part =>
          part.placeholder ? part.value : part.innerText,
        ),
      )
    return [name, texts.join().replace(/\s/g, '')]
  }

  return {
    chosen,
    /** The form is opened by its address, and every road back ends at a route with `path`. */
    steps: (address: string, path: string, links: Step[], roads: Step[]): Step[] => [
      choose,
      choose,
      {
        name: 'leave by',
        async do() {
          await pick(links).do()
          await expect.poll(app.route).not.toBe(address)
          await pick(roads).do()
          await expect.poll(app.route).toContain(path)
        },
      },
      { name: 'reload', do: () => app.page.reload() },
    ],
    async holds() {
      const expected = asked().map(({ name }) => [
        name,
        chosen(name) && expect.stringContaining(chosen(name)),
      ])
      const now = async () => Object.fromEntries(await Promise.all(asked().map(shown)))
      await expect.poll(now).toEqual(Object.fromEntries(expected))
    },
    isSent(order: Record<string, unknown>) {
      const expected = Object.assign(
        {},
        ...asked().map(({ name, options }) => options[chosen(name)]),
      )
      const sent = Object.keys(expected).map(name => [name, String(order[name] ?? '')])
      expect(Object.fromEntries(sent)).toEqual(expected)
    },
  }
}
