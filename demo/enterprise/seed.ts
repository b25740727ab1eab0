/*
 * Builds the enterprises that exist from the start, keyed by the uid of the person they belong to.
 * Each seed overrides common defaults, and its pictures, map position and dates are worked out
 * from its own texts and its place in the list.
 */
import { writePosition } from '../maps/position'
import { geocode } from '../maps/search'
import { uidOf, type Name } from '../posts/people'
import type { Operator } from '../protocol/operator'

interface Seed {
  by: Name
  /**
   * It is also part of the licence picture's path, so renaming an enterprise means renaming that
   * picture.
   */
  name: string
  /** The name of the picture. */
  logo: string
  company_trade: string
  company_intro: string
  company_address: string
  size: number
  status?: number
  remark?: string
}

const seeds: Seed[] = [
  {
    by: '槐荫街老周',
    name: '云澜市槐荫街老周民宿',
    logo: 'houses',
    company_trade: '民宿,长租房',
    company_intro:
      '自家的三层小楼，加上街坊托我照看的十来套房子，都在槐荫街走路五分钟的范围里。\n看房提前半天说一声就行，钥匙都在我手里。\n不收中介费，押金退房当天结清。',
    company_address: '槐荫街406号(后院)',
    size: 0,
  },
  {
    by: '刘师傅水电',
    name: '云澜市刘师傅水电安装维修有限公司',
    logo: 'wrench',
    company_trade: '水电维修,管道疏通\n灯具和卫浴安装',
    company_intro:
      '在老城修了二十三年水电，现在带着三十几个徒弟。\n先看后报价，修不好不收钱。\n每天 7:30 到 18:00，急漏水随叫随到。',
    company_address: '文庙街372号',
    size: 1,
  },
  {
    by: '老城照相馆',
    name: '老城照相馆',
    logo: 'camera-with-flash',
    company_trade: '证件照,全家福,老照片修复',
    company_intro: '1986 年开的店，换过三代相机，没有换过地方。',
    company_address: '文庙街418号(2楼)',
    size: 0,
  },
  {
    by: '木木三',
    name: '木木三手作工作室',
    logo: 'potted-plant',
    company_trade: '手工木器，木作体验课',
    company_intro: '',
    company_address: '松风路633号(3层302)',
    size: 0,
  },
  {
    by: '北门修车老何',
    name: '北门老何车行',
    logo: 'bicycle',
    company_trade: '自行车和电动车维修',
    company_intro: '',
    company_address: '槐荫街388号',
    size: 0,
    status: 2,
    remark: '营业执照照片不清楚，请重新拍摄',
  },
]

const DAY = 86_400

export const seed = (operator: Operator) =>
  Object.fromEntries(
    seeds.map(({ by, logo, ...told }, index) => {
      // Each entry is 37 days younger than the one before: the first dates from 200 days ago, the
      // fifth from 200 - 4 * 37 = 52. A seventh would land 22 days in the future.
      const created_at = operator.now() - (200 - index * 37) * DAY
      const enterprise = {
        ...{ status: 1, remark: '', created_at, updated_at: created_at + DAY },
        ...told,
        logo: `/shops/${logo}.png`,
        license: `/papers/business-${told.name}.png`,
        company_position: writePosition(geocode(told.company_address)[0]),
        sub_industry_ids: '',
      }
      // A second seed by the same person would replace the first.
      return [uidOf(by), enterprise]
    }),
  )
