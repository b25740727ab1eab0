/*
 * Maps the request paths of errands to the functions that answer them. Each handler gets the call,
 * passes what it needs to one of the imported modules and reshapes the result for the app, putting
 * amounts through yuan. Placing an errand is the one handler here with steps of its own: it stores
 * the errand, then either starts the wait for payment or settles it at once. Runner counts near
 * the customer are worked out here from the places around them.
 */
import { placesNear, type PlaceKind } from '../maps/city'
import { readPosition } from '../maps/position'
import { yuan } from '../orders/basket'
import { shifts } from '../orders/times'
import { page, Reply, type Endpoints } from '../protocol/call'
import { settingsOf } from '../zones/settings'
import { kinds, typeOf } from './catalogue'
import { changes } from './changes'
import { increases } from './increases'
import { refunds } from './refunds'
import { lists } from './lists'
import { priceGoods } from './goods'
import { parcelRules, stations } from './parcels'
import { callOffLater, takePayment } from './payment'
import { place } from './placing'
import { priceErrand, quoteOf } from './pricing'
import { ended } from './records'
import { prints } from './prints'
import { payReturn } from './rewards'
import { routeOf } from './route-map'
import { shownKinds, shownType, weightsOf } from './shown'
import { shopsToBuyFrom } from './shops'
import { slides } from './slides'

/** Runners and drivers wait where they are needed most. */
const waiting: Record<'rider' | 'help_driver' | 'call_car', PlaceKind[]> = {
  rider: ['food', 'mall', 'market', 'express', 'home'],
  help_driver: ['food', 'hotel'],
  call_car: ['station', 'hotel', 'hospital', 'mall'],
}
const NEARBY = 1500

/**
 * Counts places, not people: each name in waiting gets the number of nearby places whose kind is
 * in its list. A place can count more than once, so a hotel adds one to both help_driver and
 * call_car. Without a readable position the list of places is empty and each count is 0.
 */
function runnersNear(text?: string) {
  const position = readPosition(text, 'lng,lat')
  const places = position ? placesNear(position, NEARBY) : []
  return Object.fromEntries(
    Object.entries(waiting).map(([who, where]) => [
      who,
      places.filter(({ kind }) => where.includes(kind)).length,
    ]),
  )
}

/**
 * The spreads come first, so a path written out below would replace the same path from one of
 * them. satisfies checks the handlers against Endpoints and still keeps the exact paths in the
 * type.
 */
export default {
  ...lists,
  ...changes,
  ...refunds,
  ...increases,
  '/run/getRiderRoute': routeOf,
  '/run/calculate_price': call => quoteOf(priceErrand(call), call),
  '/run/create': call => {
    const errand = place(call)
    const { id, priced } = errand
    // An amount above zero has to be paid, so the errand is called off as ended.unpaid if that
    // doesn't happen. The condition is a function because paid_at must be read when the time is
    // up, not now. With nothing to pay, no payment would ever arrive, so it is taken right away.
    if (priced.actual) callOffLater(call.operator, errand, ended.unpaid, () => !errand.paid_at)
    else takePayment(call.operator, errand)
    return { id, actual: yuan(priced.actual) }
  },
  '/customer2/getProxyPurchaseShopList': call => page(shopsToBuyFrom(call), call),
  '/customer2/calculateGoodsPrice': call => {
    const { price, packfee, total } = priceGoods(call, call.fields.shop_id, call.fields.goods)
    return { price: yuan(price), pack_fee: yuan(packfee), total: yuan(total) }
  },

  '/home/getRunTypesV2': ({ operator }) => shownKinds(operator),
  '/home/getRunTypeOne': call => shownType(typeOf(call)),
  '/home/getRunTypesName': ({ operator }) =>
    Object.fromEntries(kinds(operator).map(({ kind, name }) => [kind, { name }])),
  '/home/getRunTypeRules': call => ({
    weight: weightsOf(typeOf(call), call.fields.diy_area_match_position),
  }),

  '/home/runExpressSitesList': () => stations,
  '/express/getPriceRule': () => parcelRules,
  '/run_type/getSendPrintSetting': () => ({ print: prints }),
  '/customer/getRunPayReturnConfig': () => payReturn,
  '/customer2/reserveTimeListRun': call =>
    settingsOf(call).reserve_run_open
      ? shifts(call.operator.now()).map(({ time_range, ...shift }) => ({
          ...shift,
          text: time_range,
        }))
      : [],

  '/home/getOnlineRiders': ({ fields }) =>
    new Reply({ status: 1, msg: '', rider_type_counts: runnersNear(fields.user_position) }),
  '/home/getSlides': ({ operator, fields }) => slides(operator)[fields.kind ?? ''] ?? [],
} satisfies Endpoints
