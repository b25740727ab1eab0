/** Address lookup, place search and weather, through the operator's map service. */
export {
  getAmapGegeo,
  getGeoKey,
  getLocationAddressText,
  namePlace,
  updateUserLocation,
} from './current-place'
export { getGeoKey2 } from './geo-key'
export { isRecent, lookAgain, nameHere, patience } from './here'
export { getMapInputTips } from './tips'
export { getWeatherInfo } from './weather'
export { lookUpWeather } from './weather-here'
export { getAddressNew } from './zone-there'
