import type { MiniJump } from '@/api/api-list'
import { showModal } from '@/platform/dialog/dialog'
import { openMiniProgram } from '../fun'
import { isOne } from '../values'

/**
 * A zone may be served by another app of the operator, which the customer is offered then. Gives their
 * answer, nothing where there was no question.
 */
export async function offerMiniJump(jump?: MiniJump) {
  if (!jump || !Object.keys(jump).length) return undefined
  const { confirm } = await showModal({
    title: '提示',
    content: jump.notice_content,
    showCancel: !isOne(jump.force_jump),
  })
  if (confirm) openMiniProgram(jump.target_app_id ?? '', jump.path, jump.extra_data ?? {})
  return confirm
}
