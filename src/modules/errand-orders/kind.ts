import { t } from '@/locales'
import { isDriving } from '../errands'
import type { RunKindNames, RunOrder } from './record'

/** Customers are driven by a driver; everything else is done by a runner. */
export const runnerWord = ({ kind }: Pick<RunOrder, 'kind'>) =>
  t(isDriving(kind) ? 'driver' : 'rider')

/** A text that speaks of a runner, as it reads for whoever does this errand. */
export const runnerText = (order: Pick<RunOrder, 'kind'>, text: string) =>
  text.replace(t('rider'), runnerWord(order))

/** What was ordered, such as "帮我买#买早餐". */
export function errandTitle({ kind, type_name }: RunOrder, kinds: RunKindNames = {}) {
  const name = isDriving(kind) ? undefined : kinds[kind]?.name
  return (name ? name + '#' : '') + (type_name ?? '')
}
