import type { Position } from '@/store/types'

/** What the AMap service answers, as far as the app reads it. */

/** AMap sends an empty list in place of a missing string. */
export type Text = string | []

export const known = (text: Text | undefined) => (typeof text === 'string' ? text : '')

export interface AmapPlace {
  name: string
  address: Text
  distance: string
  location: Position
  pname?: Text
  cityname?: Text
  adname?: Text
}

export interface Regeocode {
  formatted_address: Text
  addressComponent: {
    province?: Text
    city?: Text
    district?: Text
    township?: Text
    towncode?: Text
    adcode?: Text
  }
  pois?: AmapPlace[]
}

export interface Tip {
  name: string
  district: Text
  address: Text
  location: Position | []
}

export interface Geocode {
  formatted_address: string
  province: Text
  city: Text
  district: Text
  street: Text
  location: Position
}

export interface Route {
  paths?: {
    /** In metres. */
    distance: number
    /** In seconds. */
    duration: number
    steps?: { polyline: string }[]
  }[]
}
