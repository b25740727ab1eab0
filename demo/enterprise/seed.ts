import { geocode } from '../maps/search'
import { writePosition } from '../maps/position'
import type { Operator } from '../protocol/operator'

const DAY = 86_400

const seeds = [
  {
    uid: 41_001,
    name: '云澜市槐荫街老周房屋维修服务部',
    logo: '/shops/hammer-and-wrench.png',
    company_trade: '水电维修,房屋修缮,旧房出租托管',
    company_intro:
      '在槐荫街修了二十三年房子，街坊的水管、电路和门锁大多经过我们的手。\n上门先看后报价，修不好不收钱。\n每天 7:30 到 18:00，急漏水随叫随到。',
    company_address: '槐荫街406号(后院)',
    size: 0,
  },
  {
    uid: 41_003,
    name: '木木三手作工作室',
    logo: '/shops/potted-plant.png',
    company_trade: '手工木器\n木作体验课',
    company_intro:
      '三个人，一间朝南的屋子，做木勺、砧板和小凳子。周六下午可以带孩子来，自己做一把勺子带走。',
    company_address: '文庙街372号(2楼)',
    size: 0,
  },
  {
    uid: 41_004,
    name: '云澜江畔运动用品有限公司',
    logo: '/shops/running-shoe.png',
    company_trade: '运动用品零售,赛事组织',
    company_intro: '',
    company_address: '文庙街418号',
    size: 1,
  },
  {
    uid: 41_002,
    name: '豆豆妈二手童车',
    logo: '',
    company_trade: '二手童车',
    company_intro: '',
    company_address: '槐荫街388号',
    size: 0,
    status: 2,
    remark: '营业执照照片不清楚，请重新拍摄',
  },
]

/** Enterprises of some neighbours; the last one was refused. */
export const seed = (operator: Operator) =>
  Object.fromEntries(
    seeds.map(({ uid, ...enterprise }, index) => {
      const created_at = operator.now() - (200 - index * 37) * DAY
      const told = {
        ...enterprise,
        license: `/papers/business-${enterprise.name}.png`,
        company_position: writePosition(geocode(enterprise.company_address)[0]),
        sub_industry_ids: '',
      }
      return [uid, { status: 1, remark: '', created_at, updated_at: created_at + DAY, ...told }]
    }),
  )
