import { areaOf, city, places, province } from '../maps/city'
import { writePosition } from '../maps/position'
import { fullAddress, geocode, searchPlaces } from '../maps/search'

const phones = /(?:\+?86[- ]?)?(1[3-9]\d[- ]?\d{4}[- ]?\d{4}|0\d{2,3}-?\d{7,8})(?!\d)/

/** What people write before a value, and what stands between two. */
const labels =
  /(?:收货|收件|联系|收)人|联系(?:电话|方式)|姓名|手机号?码?|电话号?码?|(?:收货|收件|详细)?地址|所在地区|门牌号/g
const gaps = /[\s,，;；:：、]+/

const isName = (text: string) =>
  /^\p{Script=Han}{2,4}$/u.test(text) &&
  !/[省市区县镇街路道号楼栋幢室园村苑]$/.test(text) &&
  !places.some(place => place.name.includes(text))

/** The place whose name an address holds; "云澜大学图书馆" is not "云澜大学". */
const placeIn = (address: string) =>
  places
    .filter(({ name }) => address.includes(name))
    .toSorted((a, b) => b.name.length - a.name.length)[0]

/** Where the part of an address that a map knows ends, and the way to the door begins. */
function doorIn(address: string) {
  const known = placeIn(address)?.name ?? address.match(/\p{Script=Han}+\d+号/u)?.[0]
  return known ? address.indexOf(known) + known.length : address.length
}

/** Takes a pasted text apart: a name, a phone and an address in any order, with labels or without. */
export function readText(text: string) {
  const plain = text.normalize('NFKC')
  const phone = plain.match(phones)?.[1].replace(/[- ]/g, '') ?? ''
  const parts = plain.replace(phones, '\n').replace(labels, '\n').split(gaps).filter(Boolean)
  const name = parts.find(isName) ?? ''
  const whole = parts.filter(part => part !== name).join('')
  const door = doorIn(whole)
  return { name, phone, address: whole.slice(0, door), detail: whole.slice(door) }
}

/** The places that a written address may mean, the likeliest first. */
export function candidatesOf(address: string) {
  const place = placeIn(address)
  const found = place
    ? searchPlaces(place.name).map(({ address: street, ...other }) => ({ ...other, street }))
    : geocode(address)
  return found.slice(0, 5).map(({ lng, lat, name, street }) => ({
    name: fullAddress({ lng, lat }, street) + name,
    address: street,
    province,
    city,
    district: areaOf({ lng, lat })?.district ?? '',
    location: writePosition({ lng, lat }),
  }))
}
