/** The AMap service. It writes positions longitude first. */
export { known } from './answers'
export {
  getInputTips,
  getPoiAround,
  getRegeo,
  getRegeoBylocation,
  getWeather,
  initKey,
} from './client'
export { ColorList, getNavigation, pointsAlong, routeStyle, writeNavigation } from './riding'
export { getDetailAddress, getGeocodegeo, getLocationInfo, switchLocation } from './web'
