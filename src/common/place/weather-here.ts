/*
 * Takes the customer's position and a map key to getAmapGegeo for the weather, and keeps the
 * store's loading flag up meanwhile.
 */
import { useStore } from '@/store'
import { getLocationMain } from '../device-api/location'
import { getAmapGegeo } from './current-place'
import { anyGeoKey } from './geo-key'

/** Fetches the weather where the customer is, for the home's weather block. */
export async function lookUpWeather() {
  const store = useStore()
  store.setIsGetweatherInfo(true)
  try {
    const position = await getLocationMain()
    const key = position && (await anyGeoKey({ type: 'qq' }))
    // Without a position no key is asked for, and without a key nothing is fetched.
    if (key) await getAmapGegeo({}, key, position.split(','), 'getWeatherInfo')
  } catch (error) {
    console.error('weather:', error)
  } finally {
    // Also reached after a failure, so the flag cannot stay up.
    store.setIsGetweatherInfo(false)
  }
}
