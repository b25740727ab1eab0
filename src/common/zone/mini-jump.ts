import type { MiniJump } from '@/api/api-list'
import { showModal } from '@/platform/dialog/dialog'
import { openMiniProgram } from '../fun'
import { isOne } from '../values'

/**
 * Offers to open another of the operator's apps if that one serves the zone. Returns whether the
 * customer agreed, or undefined if there was nothing to offer.
 */
export async function offerMiniJump(jump?: MiniJump | null) {
  if (!jump || !Object.keys(jump).length) return undefined
  const { confirm } = await showModal({
    title: '提示',
    content: jump.notice_content,
    showCancel: !isOne(jump.force_jump),
  })
  if (confirm) openMiniProgram(jump.target_app_id ?? '', jump.path, jump.extra_data ?? {})
  return confirm
}
