/*
 * Gives the store the weather of an area, from storage while that is fresh enough and from Amap
 * otherwise.
 */
import { getData, saveData } from '@/platform/storage'
import { useStore } from '@/store'
import type { WeatherInfo } from '@/store/types'
import * as amap from '../amapService'

declare module '@/platform/storage' {
  interface Stored {
    weatherInfo: WeatherInfo
  }
}

const hour = 3600_000

/** Puts an area's weather into the store. The result is cached for an hour. */
export async function getWeatherInfo(key: string, adcode: string) {
  const store = useStore()
  const known = getData('weatherInfo')
  // A record of another area does not count, however recent. The age runs from our own fetch:
  // weather fetched at 10:00 serves until just before 11:00.
  if (known && known.adcode === adcode && Date.now() - known.reporttime < hour) {
    store.setWeatherInfo(known)
  } else {
    const now = await amap.getWeather(key, adcode)
    // Without an answer, store and storage keep what they had.
    if (now) {
      const weather = {
        district: now.city.data,
        temperature: now.temperature.data,
        weather: now.weather.data,
        winddirection: now.winddirection.data,
        windpower: now.windpower.data,
        humidity: now.humidity.data,
        reporttime: Date.now(),
        adcode,
      }
      store.setWeatherInfo(weather)
      saveData('weatherInfo', weather)
    }
  }
  store.setIsGetweatherInfo(false)
}
