import type { Code, SpecialSetting } from './types'

const isOn = (value?: Code) => Boolean(value) && String(value) !== '0'

/** What the operator offers: the services that have a tab, and the campaigns that are switched on. */
export const offersOf = (tabs: string[], setting: SpecialSetting) => ({
  isDelivery: tabs.includes('wm'),
  isRider: tabs.includes('run'),
  isCompany: tabs.includes('convenience'),
  isSchool: tabs.includes('campus'),
  isDrive: tabs.includes('valet'),

  isInvite: isOn(setting.open_market_invite),
  isPartner: isOn(setting.open_market_partner),
  isSign: isOn(setting.open_market_sign_in),
  isMonthCard: isOn(setting.open_market_month_card),
  isExchange: isOn(setting.open_market_exchange),
  isRedPacket: isOn(setting.open_market_red_packet),
  isCollectZan: isOn(setting.open_market_collect_zan),
  isBargain: isOn(setting.open_bargain),
})

export type Offers = ReturnType<typeof offersOf>
