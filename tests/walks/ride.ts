/*
 * Builds a random walk over a ride's form, in which the start, phone, destination and payment are
 * chosen again and again by different ways. Each choice pairs an option with the fields it must
 * produce, and the shared form walk turns these into steps and checks. Before the walk both ends
 * are set, and at its end the single errand sent is held against the choices.
 */
import { expect } from 'vitest'
import { dragMap, ordering } from '../errands'
import { formWalk, payment, type Choice } from './form'
import { troubles, type Dice, type Step, type Walk } from './walk'

const FORM = '/pages/rider/form?id=61'
const COMPLETION = '/pages/rider/perfect-address?id=61'
const [home, away, market] = ['桂子街快递驿站', '书院名邸', '灯市夜市']

/** A driver comes to where the customer has pointed last: on the map, in a search or in the address book. */
export async function ride(dice: Dice): Promise<Walk> {
  const me = await ordering(61, {
    geolocation: { longitude: 118.63, latitude: 29.05 },
    permissions: ['geolocation'],
    stored: { appGetLocation: true },
    // The app looks up where the phone is again and again.
    control: { set: { 'settings.area_index_style': 'location' } },
  })
  const { top, page } = me
  const lines = () => top('.address-lines').innerText()

  async function complete(end: string, fill: () => Promise<unknown>) {
    await me.go(COMPLETION)
    await top('.head').filter({ hasText: end }).click()
    await fill()
    await me.press('确定')
  }
  // The sent address may hold more than the name, so a part of it is enough. The phone number must
  // match exactly.
  const place = (name: string) => ({ 'fields[ride_address]': expect.stringContaining(name) })
  const phone = (number: string) => ({ 'fields[ride_phone]': number })

  /** The map stands where the last ride was to begin. */
  async function pointOnMap(name: string) {
    await me.go('/pages/tabbar/drive-index')
    await me.press('重新定位')
    // Finding the phone again has to end at its own place before the map is dragged. Otherwise a
    // late answer could move the map back from the place just chosen.
    await expect.poll(lines).toContain(home)
    await me.settled()
    // The home place is where the phone is found, so a drag is needed only for the other one.
    if (name === away) await dragMap(me)
    await expect.poll(lines).toContain(name)
    await me.tap('要去哪儿')
    await me.press('确定')
  }

  const choices: Choice[] = [
    {
      name: 'from',
      at: '.address-field:has-text("出发地")',
      options: {
        [home]: place(home),
        [away]: place(away),
        [market]: place(market),
        澜庭花园: place('「6幢1802」'),
      },
      async choose(name) {
        if (name === market) {
          await complete('出发地', async () => {
            await top('.place').click()
            await me.choosePlace(market)
          })
        } else if (name === '澜庭花园') {
          // Taking this address replaces the phone number as well. The number chosen before is
          // entered again, so that the two choices stay independent. The form is declared further
          // down, which works because this runs only after it exists.
          await me.takeUsual('出发地')
          // It has a phone number of its own.
          await choices[1].choose(form.chosen('phone'))
        } else await pointOnMap(name)
      },
    },
    {
      name: 'phone',
      at: '.address-field:has-text("出发地")',
      options: { 13800002024: phone('13800002024'), 13900139000: phone('13900139000') },
      choose: number => complete('出发地', () => me.field('联系电话').fill(number)),
    },
    {
      name: 'to',
      at: '.address-field:has-text("目的地")',
      options: { 林国平: { 'fields[name]': '林国平' }, 林小满: { 'fields[name]': '林小满' } },
      choose: name => me.takeUsual('目的地', name),
    },
    payment(me),
  ]
  const form = formWalk(me, dice, choices)

  const links: Step[] = [
    { name: 'its addresses', do: () => me.go(COMPLETION) },
    { name: 'another screen', do: () => me.go('/pages/user/set') },
  ]
  // The last of these confirms the destination without filling in anything, which must leave the
  // choices as they were.
  const roads: Step[] = [
    { name: 'back', do: () => page.goBack() },
    { name: 'its address', do: () => me.go(FORM) },
    { name: 'completed again', do: () => complete('目的地', async () => {}) },
  ]

  // Gives the ride both ends before the first random step.
  await me.takeUsual('目的地')
  await choices[0].choose(home)

  return {
    app: me,
    steps: form.steps(FORM, FORM, links, roads),
    troubles: [
      {
        name: '(the phone is found late)',
        do: async () => void setTimeout(me.holdPosition(), 2000),
      },
      ...troubles(me, ['late'], '/customer/getSettings'),
      ...troubles(me, ['late'], '/home/getRunTypeOne'),
      ...troubles(me, ['late'], '/address/all'),
    ],
    holds: form.holds,
    async end() {
      await me.total()
      await me.submit()
      await expect.poll(me.errands).toHaveLength(1)
      form.isSent(me.errands()[0].sent)
    },
  }
}
