/** The words for the server's codes. */
export const statusTables = {
  orderStatus: {
    0: '待支付',
    5: '拼团中',
    10: '待接单',
    15: '商家优先接单',
    20: '进行中',
    25: '骑手已接单',
    26: '骑手正在派送',
    27: '骑手正在派送',
    30: '订单已完成',
    40: '订单已评价',
    99: '订单已取消',
    100: '订单已取消',
    101: '订单退款成功',
    102: '订单退款成功',
  } as Record<string, string>,

  orderShopsStatus: { 0: '未接单', 10: '已接单', 20: '配送中', 25: '已完成' } as Record<
    string,
    string
  >,

  refundStatus: {
    0: '',
    10: '订单退款中',
    11: '订单退款成功',
    12: '订单退款失败',
    20: '订单退款成功',
  } as Record<string, string>,

  reasonTitle: {
    1: '商家缺货',
    2: '多拍/拍错/不想要',
    8: '订单没人接',
    9: '其他原因',
    100: '管理员后台退款',
    110: '骑手操作退款',
  } as Record<string, string>,

  payTypeList: [
    { type: '0', name: '微信支付', icon: 'old-icon-weixinzhifu', color: '#39b54a' },
    { type: '1', name: '支付宝支付', icon: 'old-icon-zhifubaozhifu', color: '#0081ff' },
    { type: '2', name: '花呗支付', icon: 'old-icon-zhifubaozhifu', color: '#0081ff' },
    { type: '3', name: '自动完成' },
    { type: '4', name: '买家余额' },
    { type: '5', name: '支付宝支付', icon: 'old-icon-zhifubaozhifu', color: '#0081ff' },
  ] as { type: string; name: string; icon?: string; color?: string }[],
}

/** The sort orders of shop lists, used unless the zone's settings define their own. */
export const defaultShopSorts = [
  { title: '销量优先', value: 'status asc,monthly_sales desc,_geo_distance asc' },
  { title: '打折优惠', value: 'status asc,max_dump_rate asc,_geo_distance desc' },
  {
    title: '减配送费',
    value:
      'status asc,self_send desc,has_reduce_ridefees desc,reduce_ridefee_max desc,has_sub_delivers desc,sub_deliver_min desc,is_contract desc,_geo_distance asc',
  },
  { title: '离我最近', value: 'status asc,_geo_distance asc' },
]
