/*
 * Turns the details of a delivery fee into the lines to display, and reads the distance from shop
 * to customer. Parts that don't apply become falsy values in the list and are filtered out at the
 * end, so the order in which the list is written is the order shown.
 */
import { distance } from '@/common/fun'
import { isOne } from '@/common/values'
import { t } from '@/locales'
import type { Code } from '@/store/types'
import type { FeeDetail } from './record'

interface FeeLine {
  label: string
  amount: Code
  /** The amount is taken off the fee. */
  isOff?: boolean
  note?: string
}

export const distanceOf = ({ roads }: FeeDetail) => distance(roads?.parts?.[1]?.distances ?? '')

/**
 * A missing amount defaults to 0 and gives false, as does '0.00', since the comparison is made on
 * the number. The amount itself is passed on as sent.
 */
const charged = (label: string, amount: Code = 0, more?: Partial<FeeLine>) =>
  Number(amount) > 0 && { label, amount, ...more }

/** The parts of a delivery fee, without the total. */
export function feeLines({ roads, preinstallAddress: point }: FeeDetail): FeeLine[] {
  const summary = roads?.summary ?? {}
  // Gives the period itself only when its switch is 1; otherwise a falsy value that skips the line
  // below.
  const period = isOne(summary.open_period_hours) && summary.period_hour
  const promote = isOne(summary.open_price_promote) && summary.promote
  return [
    charged(t('liChengFei'), summary.distance_fee),
    charged(t('jiChuPeiSongFei'), summary.basic_send_price),
    ...(roads?.tips ?? []).map(({ title, fee }) => ({ label: title, amount: fee })),
    period &&
      period.price !== undefined && {
        label: t('shiDuanJiaJia'),
        amount: period.price,
        note: `（${period.start_at}-${period.end_at}）`,
      },
    promote && promote.price !== undefined && { label: t('SPJGJJ'), amount: promote.price },
    charged(t('PSEWFY'), summary.preinstall_address_price),
    charged(t('MJPSF'), summary.sub_deliver_money, { isOff: true }),
    charged(point?.preinstall_address_name || t('PSEWFY'), point?.preinstall_address_price),
  ].filter(line => !!line)
}
