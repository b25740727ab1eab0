import { placesNear, type PlaceKind } from '../maps/city'
import { readPosition } from '../maps/position'
import { shifts } from '../orders/times'
import { refuse, Reply, type Call, type Endpoints } from '../protocol/call'
import { settingsOf } from '../zones/settings'
import { kinds, types } from './catalogue'
import { parcelRules, stations } from './parcels'
import { prints } from './prints'
import { payReturn } from './rewards'
import { shownKinds, shownType, weightsOf } from './shown'
import { slides } from './slides'

export const typeOf = ({ operator, fields }: Call) =>
  types(operator).find(({ id }) => String(id) === fields.type_id) ?? refuse('该跑腿服务已下线')

/** Runners and drivers wait where they are needed most. */
const waiting: Record<'rider' | 'help_driver' | 'call_car', PlaceKind[]> = {
  rider: ['food', 'mall', 'market', 'express', 'home'],
  help_driver: ['food', 'hotel'],
  call_car: ['station', 'hotel', 'hospital', 'mall'],
}
const NEARBY = 1500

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

export default {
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
