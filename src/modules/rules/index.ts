/*
 * Maps the `type` in a link to the request for a text, the reply field that holds it and who may
 * read it. The table is plain data: nothing is requested when it is built, because each entry
 * keeps its endpoint as a function for the code that looks it up. A `type` that is absent or has
 * no entry gives undefined, which callers have to handle.
 */
import {
  bargainRules,
  collectZanRules,
  couponGodRule,
  gatherDiscountRules,
  getDiyProtocolDetails,
  getPrivacyProtocol,
  getProtocolUser,
  localGroupRules,
  marketInviteGetConfigRules,
  monthCardRules,
  partnerGetConfigRules,
  protocolPlatform,
  rechargeGetConfig,
  redPacketRules,
  signGetConfigRules,
  turntableRules,
  vipGetConfig,
} from '@/api/api-list'

/** Each endpoint has its text under one of these names. */
type TextField = 'content' | 'user_protocol' | 'protocol_active' | 'rules'
/**
 * The reply itself may be null, and its field missing or null, so a reader has to allow for having
 * no text.
 */
type TextReply = Partial<Record<TextField, string | null>> | null

declare module '@/api/replies' {
  interface Replies {
    '/protocol/platform': TextReply
    '/common/protocolUser': TextReply
    '/customer2/getPrivacyProtocol': TextReply
    '/customer2/getDiyProtocolDetails': TextReply
    '/turntable/rules': TextReply
    '/market_sign_in/getConfigRules': TextReply
    '/market_invite/getConfigRules': TextReply
    '/market_partner/getConfigRules': TextReply
    '/redPacket/rules': TextReply
    '/gatherDiscount/rules': TextReply
    '/collectZan/rules': TextReply
    '/localGroup/rules': TextReply
    '/bargain/rules': TextReply
    '/coupon/godRule': TextReply
    '/market_month_card/getConfigRules': TextReply
  }
}

interface RuleText {
  /**
   * Typed after one endpoint, so each function in the table must be assignable to that signature.
   */
  ask: typeof protocolPlatform
  field: TextField
  /** Replaces the title that the opener gives. */
  title?: string
  /** Only customers who are signed in may read it. */
  forMembers?: true
}

/**
 * Sets no title, so the opener's stays. For example, `campaign(turntableRules)` reads `rules`,
 * while `recharge` names `protocol_active` instead.
 */
const campaign = (ask: RuleText['ask'], field: TextField = 'rules'): RuleText => ({
  ask,
  field,
  forMembers: true,
})

/** The agreements and rules of the operator, by the `type` under which links name them. */
export const ruleTexts = new Map<string | undefined, RuleText>(
  Object.entries({
    certs: { ask: protocolPlatform, field: 'content', title: '平台资质' },
    user: { ask: getProtocolUser, field: 'user_protocol', title: '用户协议' },
    privacy: { ask: getPrivacyProtocol, field: 'content', title: '用户隐私协议' },
    diy: { ask: getDiyProtocolDetails, field: 'content' },

    recharge: campaign(rechargeGetConfig, 'protocol_active'),
    lucky: campaign(turntableRules),
    sign: campaign(signGetConfigRules),
    new: campaign(marketInviteGetConfigRules),
    partner: campaign(partnerGetConfigRules),
    redPacket: campaign(redPacketRules),
    gather: campaign(gatherDiscountRules),
    collectZan: campaign(collectZanRules),
    localGroup: campaign(localGroupRules),
    vipLevel: campaign(vipGetConfig),
    bargain: campaign(bargainRules),
    'sky-coupon': campaign(couponGodRule),
    skyCoupon: campaign(couponGodRule),
    member: campaign(monthCardRules),
  }),
)
