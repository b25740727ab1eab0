/** The ways from an errand to other screens, with what each of them is handed. */
import { goto, makePhoneCall } from '@/common/fun'
import { give } from '@/common/hand-over'
import { mixinMakePhoneCall } from '@/common/mixin'
import { route } from '@/common/route'
import { isOne } from '@/common/values'
import { noImages, runnerOf, type ErrandMode, type RunOrder } from '@/modules/errand-orders'
import { isDriving } from '@/modules/errands'

type Link = (order: RunOrder, mode: ErrandMode) => unknown

/**
 * Outside the archive this is an empty object, so spreading it adds no `from` at all.
 */
const ofArchive = ({ isArchive }: ErrandMode) => (isArchive ? { from: 'history' as const } : {})

/**
 * `satisfies` checks each entry against `Link` but keeps the exact names as keys. An entry may
 * ignore `mode`.
 */
export const errandLinks = {
  run_detailed({ fees }) {
    // Handed over before the navigation, so that the fees are there when the next screen opens.
    give('rider_fees', fees ?? {})
    goto(route('/pages/rider/order/run_detailed', { from: 'order-detail' }))
  },
  lookrecord: ({ id }) => goto(route('/pages/rider/order/run_money_record', { id })),
  get_reason: ({ id }, mode) =>
    goto(route('/pages/rider/order/refund_detail', { run_id: id, ...ofArchive(mode) })),
  // An errand with a complaint leads to its status, any other to the form for a new one.
  addComplaint: ({ id, has_complaint }) =>
    goto(
      isOne(has_complaint)
        ? route('/pages/user/complaint/complaint-status', { id, kind: 'RUN', from: 'history' })
        : route('/pages/user/complaint/complaint-add', { id, type: 'run', from: 'history' }),
    ),
  evaluate: ({ id, kind }, mode) =>
    goto(
      route('/pages/orders/evaluate/evaluate_rider', {
        ...ofArchive(mode),
        kind: 1,
        id,
        is_driver: isDriving(kind) ? 1 : undefined,
      }),
    ),
  editImage({ id, images }) {
    // `noImages` comes first, so the errand's own images and id win over its fields.
    give('riderImagesInfo', { ...noImages, images: images ?? [], related_id: id })
    goto('/pages/rider/upload')
  },
  makePhoneCall(order, { isArchive }) {
    // Without a runner the number is an empty string.
    const { mobile = '' } = runnerOf(order) ?? {}
    // The archive uses the runner's own number. Otherwise the private number goes first, and `||`
    // skips it when it is empty as well as when it is missing.
    if (isArchive) mixinMakePhoneCall(mobile)
    else makePhoneCall(order.rider_private_phone || mobile)
  },
} satisfies Record<string, Link>
