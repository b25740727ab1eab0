/** The regions that the app's pickers offer: province, city, districts. */
const tree: Record<string, Record<string, string[]>> = {
  江南省: {
    云澜市: ['澜江区', '书院区', '石桥区'],
    青溪市: ['东湖区', '西塘区', '临溪县'],
    白鹭市: ['鹭江区', '海门区'],
  },
  海东省: {
    望海市: ['港湾区', '灯塔区', '盐田县'],
    金沙市: ['沙洲区', '渔阳区'],
    星岛市: [],
  },
  西岭省: {
    松原市: ['松北区', '松南区'],
    云岭市: ['雪山区', '茶马县', '花溪区'],
  },
}

/**
 * Ids grow by two digits per level: the first province is '11', its first city '1111', that city's
 * first district '111111'.
 */
const numbered = (names: string[], parent: string) =>
  names.map((name, index) => ({ id: `${parent}${11 + index}`, name }))

const provinces = numbered(Object.keys(tree), '')
const cities = new Map(provinces.map(({ id, name }) => [id, numbered(Object.keys(tree[name]), id)]))
const districts = new Map(
  provinces.flatMap(province =>
    cities
      .get(province.id)!
      .map(city => [city.id, numbered(tree[province.name][city.name], city.id)]),
  ),
)

/**
 * A city without districts, such as '1213', has an empty list in `districts`, so it gives the same
 * `[]` as an unknown id. Only '0' or no id gives the provinces.
 */
export const regionsUnder = (id = '0') =>
  id === '0' ? provinces : (cities.get(id) ?? districts.get(id) ?? [])

/** Whether there is such a city or district. */
export const isRegion = (id?: string) =>
  [...cities.values(), ...districts.values()].flat().some(region => region.id === id)
