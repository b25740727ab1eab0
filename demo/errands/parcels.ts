import { places } from '../maps/city'
import { writePosition } from '../maps/position'

/** Couriers share these stations; the names tell which parcels wait where. */
const couriers = ['顺丰、京东', '中通、圆通', '韵达、申通', '邮政、极兔']

export const stations = places
  .filter(({ kind }) => kind === 'express')
  .map((place, index) => ({
    id: index + 1,
    name: `${place.name}（${couriers[index]}）`,
    address: place.address,
    position: writePosition(place),
  }))

/** Prices are in yuan. */
export const parcelRules = {
  rule: [
    { n: '小件（2公斤内）', p: '2' },
    { n: '中件（2至5公斤）', p: '3.5' },
    { n: '大件（5至15公斤）', p: '6' },
  ],
  default_mobile_last: 1,
  default_select_first: 1,
  courier_fee_page_tips: '取件码和手机尾号请照短信填写，填错会白跑一趟',
  courier_fee_upload_img_count_limit: 3,
  open_courier_fee_upload_img: 0,
}
