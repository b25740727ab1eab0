import type { PlaceKind } from './city'

/** The type code and category path that the map services give each kind of place. */
export const kinds: Record<PlaceKind, { code: string; path: string[] }> = {
  mall: { code: '060101', path: ['购物服务', '商场', '购物中心'] },
  market: { code: '060700', path: ['购物服务', '综合市场', '农贸市场'] },
  food: { code: '050000', path: ['餐饮服务', '餐饮相关场所', '美食广场'] },
  home: { code: '120302', path: ['商务住宅', '住宅区', '住宅小区'] },
  office: { code: '120201', path: ['商务住宅', '楼宇', '商务写字楼'] },
  school: { code: '141200', path: ['科教文化服务', '学校', '学校'] },
  hospital: { code: '090100', path: ['医疗保健服务', '综合医院', '综合医院'] },
  hotel: { code: '100100', path: ['住宿服务', '宾馆酒店', '宾馆酒店'] },
  station: { code: '150000', path: ['交通设施服务', '交通服务相关', '交通服务相关'] },
  park: { code: '110101', path: ['风景名胜', '公园广场', '公园'] },
  culture: { code: '140000', path: ['科教文化服务', '文化场馆', '文化场馆'] },
  express: { code: '070500', path: ['生活服务', '物流速递', '物流速递'] },
}
