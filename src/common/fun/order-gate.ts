import { showModal } from '@/platform/dialog/dialog'
import { getData } from '@/platform/storage'
import { useStore } from '@/store'
import { code, isOne } from '../values'
import { rgoto } from './navigation'

/** Whether ordering is closed, and the customer has yet to see the screen that says so. */
export const isClosing = () =>
  code(useStore().settings.od_allow) === 0 && getData('jumpCloseOrder') !== 'noJump'

/** Tells the customer if ordering is closed. It returns nothing and doesn't stop the caller. */
export function isCanOrder(kind: 'takeOut' | 'run') {
  const { od_allow, od_allow_tips, od_order_stop, od_run_stop } = useStore().settings
  const notice = od_allow_tips?.split('&&&')[0]
  const stopped = isOne(kind === 'takeOut' ? od_order_stop : od_run_stop)
  if (isClosing()) rgoto('/pagesCommon/close-order')
  else if (code(od_allow) !== 0 && stopped)
    showModal({ title: '提示', content: notice || '平台已禁止下单', showCancel: false })
}
