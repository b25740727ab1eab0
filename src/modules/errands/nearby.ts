import { t } from '@/locales'
import type { Code } from '@/store/types'
import { isDriving } from './records'

/** How many people near a position are ready for an errand. */
export interface RiderTypeCounts {
  rider?: Code
  help_driver?: Code
  call_car?: Code
}

const drivers: Record<string, keyof RiderTypeCounts | undefined> = {
  drive: 'help_driver',
  call_car: 'call_car',
}

/** What the pin on the map says. The operator may have set a number that is shown instead. */
export function nearbyText(kind = '', counts: RiderTypeCounts = {}, preset?: Code) {
  const ofKind = drivers[kind]
  const found = [preset, ofKind && counts[ofKind], counts.rider].find(count => Number(count) > 0)
  return isDriving(kind)
    ? { label: t('niFuJinSiJi'), count: found ?? t('siJiJiaoShao') }
    : { label: t('niFuJinQiShou'), count: found ?? t('qiShouJiaoShao') }
}
