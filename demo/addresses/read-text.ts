import { areaOf, city, places, province } from '../maps/city'
import { writePosition } from '../maps/position'
import { fullAddress, geocode, searchPlaces } from '../maps/search'

const phones = /(?:\+?86[- ]?)?(1[3-9]\d[- ]?\d{4}[- ]?\d{4}|0\d{2,3}-?\d{7,8})(?!\d)/

/** Labels such as "姓名" that people write before a value; `gaps` are the separators between values. */
const labels =
  /(?:收货|收件|联系|收)人|联系(?:电话|方式)|姓名|手机号?码?|电话号?码?|(?:收货|收件|详细)?地址|所在地区|门牌号/g
const gaps = /[\s,，;；:：、]+/

const isName = (text: string) =>
  /^\p{Script=Han}{2,4}$/u.test(text) &&
  !/[省市区县镇街路道号楼栋幢室园村苑]$/.test(text) &&
  !places.some(place => place.name.includes(text))

/** The known place named in an address. The longest name wins: "云澜大学图书馆" over "云澜大学". */
const placeIn = (address: string) =>
  places
    .filter(({ name }) => address.includes(name))
    .toSorted((a, b) => b.name.length - a.name.length)[0]

/** The index at which the place or street number ends and the door details begin. */
function doorIn(address: string) {
  const known = placeIn(address)?.name ?? address.match(/\p{Script=Han}+\d+号/u)?.[0]
  return known ? address.indexOf(known) + known.length : address.length
}

/** Splits pasted text into name, phone and address, which may come in any order, labelled or not. */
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
