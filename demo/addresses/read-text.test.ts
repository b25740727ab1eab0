/*
 * Checks that pasted texts split into name, phone, address and door details, and that the address
 * found leads on to the expected place.
 */
import { expect, it } from 'vitest'
import { candidatesOf, readText } from './read-text'

it.each([
  [
    '李明 13812345678 江南省云澜市长桥创意园3幢501室',
    ['李明', '13812345678', '江南省云澜市长桥创意园', '3幢501室'],
    '长桥创意园',
  ],
  [
    '收货人：欧阳小雨\n手机号码：138-1234-5678\n所在地区：书院区\n详细地址：云澜大学北门宿舍 6栋302',
    ['欧阳小雨', '13812345678', '书院区云澜大学北门宿舍', '6栋302'],
    '云澜大学北门宿舍',
  ],
  [
    '云澜天街购物中心负一楼，王女士，+86 13900001111',
    ['王女士', '13900001111', '云澜天街购物中心', '负一楼'],
    '云澜天街购物中心',
  ],
  ['澜江大道188号2单元', ['', '', '澜江大道188号', '2单元'], '澜江大道188号'],
  ['你好', ['你好', '', '', ''], undefined],
])('reads %j', (text, [name, phone, address, detail], place) => {
  const found = readText(text)
  expect(found).toEqual({ name, phone, address, detail })
  // An undefined `place` stays undefined here, so the last row passes only without a first
  // candidate.
  expect(candidatesOf(found.address)[0]?.name).toEqual(place && expect.stringContaining(place))
})
