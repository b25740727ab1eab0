/*
 * Builds a random walk that changes where an errand begins or whom it reaches, then checks that
 * the operator is sent what the tab displayed. A first completion sets the destination. After that
 * the steps drag the map, move the phone, complete addresses or reload, in whatever order the dice
 * give. The closing step opens the tab for a taxi or a cleaner, reads its lines, submits, and
 * compares those lines with the fields of the single errand sent.
 */
import { expect } from 'vitest'
import { dragMap, ordering } from '../errands'
import { troubles, type Dice, type Step, type Walk } from './walk'

const [COMPLETION, TAB] = ['/pages/rider/perfect-address?id=71', '/pages/tabbar/rider-index']
const places = [
  { name: 'the station', longitude: 118.63, latitude: 29.05 },
  { name: 'the inn', longitude: 118.611, latitude: 29.044 },
]

/** Whatever happens before, the operator gets what the tab's line says, be it a taxi or somebody who cleans. */
export async function line({ pick }: Dice): Promise<Walk> {
  const me = await ordering(71, {
    geolocation: places[0],
    permissions: ['geolocation'],
    stored: { appGetLocation: true },
  })
  const { top, page } = me
  const lines = () => top('.address-lines').innerText()

  /** Opens the tab on the taxis, or on the errand whose form opens at once. */
  async function toTab(kind = '打车') {
    await me.go(TAB)
    await me.press(kind)
  }
  async function complete(end: string, fill: () => Promise<unknown>) {
    await me.go(COMPLETION)
    await top('.head').filter({ hasText: end }).click()
    await fill()
    // Going back drops what was filled in, so the walk covers both a kept and an abandoned
    // address. The name drawn lands in the trail of the dice.
    await pick([
      // Until the form has opened, its address would lead nowhere.
      { name: 'confirmed', do: () => me.press('确定').then(me.settled) },
      { name: 'left', do: () => page.goBack() },
    ]).do()
  }
  const choose = (word: string) => async () => {
    await top('.place').click()
    await me.choosePlace(word)
  }

  const steps: Step[] = [
    {
      name: 'drag the map',
      async do() {
        await toTab()
        await me.settled()
        await dragMap(me)
      },
    },
    { name: 'be found again', do: () => toTab().then(() => me.press('重新定位')) },
    {
      name: 'go elsewhere',
      do: () =>
        me.lookAway(async () => {
          await page.context().setGeolocation(pick(places))
          await me.later(600)
        }),
    },
    { name: 'begin at a place', do: () => complete('上车点', choose('灯市夜市')) },
    {
      name: 'type a number',
      do: () => complete('上车点', () => me.field('联系电话').fill('13900139000')),
    },
    { name: 'type a door', do: () => complete('上车点', () => me.field('详细地址').fill('B12')) },
    {
      name: 'begin at a saved address',
      async do() {
        await me.go('/pages/rider/form?id=71')
        await me.takeUsual('上车点')
      },
    },
    {
      name: 'have the cleaner come to another address',
      async do() {
        await me.go('/pages/rider/form?id=45')
        await me.takeUsual('上门地址')
      },
    },
    { name: 'reload', do: () => page.reload() },
  ]

  await complete('目的地', choose('北门'))

  return {
    app: me,
    steps,
    troubles: [
      {
        name: '(the phone is found late)',
        // The position is held at once. What is delayed by two seconds is the function that
        // holdPosition returns, and the step itself doesn't wait for it.
        do: async () => void setTimeout(me.holdPosition(), 2000),
      },
      ...troubles(me, ['late'], '/agency/getGeoKey'),
      ...troubles(me, ['late', 'refused'], '/address/all'),
    ],
    holds: me.noDialog,
    async end() {
      const isRide = pick(['a taxi', 'a cleaner']) === 'a taxi'
      await toTab(isRide ? '打车' : '帮帮忙')
      if (!isRide) {
        await me.tap('上门保洁')
        await me.back()
        await page.goBack()
        await expect.poll(me.route).toBe(TAB)
      }
      // Read any sooner, the lines could still hold the placeholder instead of a place.
      await expect.poll(lines).not.toContain('正在获取位置')
      await me.settled()
      // The first two lines that aren't empty are taken as the place and the phone number.
      const [place, number] = (await lines()).split('\n').filter(Boolean)
      if (isRide) {
        await me.tap('要去哪儿')
        await me.press('确定')
      } else await me.tap('上门保洁')
      await me.back()
      await me.total()
      await me.submit()
      await expect.poll(me.errands).toHaveLength(1)
      const { sent } = me.errands()[0]
      const said = isRide ? sent['fields[ride_address]'] : sent['fields[address]']
      // A place can carry its door in brackets: 澜庭花园「6幢1802」 splits into 澜庭花园, 6幢1802 and an empty
      // part, which any text contains. The brackets themselves are thus not compared.
      for (const part of place.split(/[「」]/)) expect(said).toContain(part)
      expect(isRide ? sent['fields[ride_phone]'] : sent['fields[phone]']).toBe(number)
    },
  }
}
