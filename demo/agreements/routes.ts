/*
 * Serves agreements and campaign rules as fixed texts, whoever asks.
 */
import { refuse, type Endpoints } from '../protocol/call'
import {
  campaignRules,
  certificates,
  ownAgreements,
  privacyAgreement,
  userAgreement,
} from './texts'

/**
 * The spread at the end makes one endpoint for each path in `campaignRules`, so a further campaign
 * needs only an entry there. The list gives ids and names; a text comes with its details.
 */
export default {
  '/common/protocolUser': () => ({ user_protocol: userAgreement }),
  '/customer2/getPrivacyProtocol': () => ({ content: privacyAgreement }),
  '/protocol/platform': () => ({ content: certificates }),

  '/customer2/getDiyProtocolList': () => ownAgreements.map(({ id, name }) => ({ id, name })),
  '/customer2/getDiyProtocolDetails': ({ fields }) =>
    ownAgreements.find(({ id }) => String(id) === fields.protocol_id) ?? refuse('协议不存在'),

  ...Object.fromEntries(
    Object.entries(campaignRules).map(([path, rules]) => [path, () => ({ rules })]),
  ),
} satisfies Endpoints
