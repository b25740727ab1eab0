import { localDate } from '../time-zone'
import { districts, city, cityCode } from './city'

/** Mean temperature of each month, from January on. */
const temperatures = [6, 8, 12, 18, 23, 26, 30, 30, 25, 20, 14, 8]
const skies = ['晴', '多云', '多云', '阴', '小雨', '晴']
const winds = ['东', '东南', '南', '西南', '北', '东北']

/** The weather of a day: the same all over the city and for everybody who asks that day. */
export function weatherOf(adcode: string) {
  const district = districts.find(district => district.adcode === adcode)?.name
  if (!district && adcode !== cityCode) return undefined
  const now = localDate(Date.now() / 1000)
  const day = Math.floor(now.getTime() / 86_400_000)
  const warmth = Math.round(4 * Math.sin(((now.getUTCHours() - 9) * Math.PI) / 12))
  return {
    district: district ?? city,
    adcode,
    weather: skies[(day * 7) % skies.length],
    temperature: temperatures[now.getUTCMonth()] + warmth + (day % 3) - 1,
    wind: winds[(day * 5) % winds.length],
    power: 1 + (day % 3),
    humidity: 55 + ((day * 11) % 30),
  }
}
