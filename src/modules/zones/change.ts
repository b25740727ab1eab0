import { apiZoneChange } from '@/api/api-list'
import { busy, need, pause } from '@/common/action'
import { dataOf } from '@/common/loading'
import { useWays } from '@/common/screen'
import { landing } from '@/common/zone/landing'
import { offerMiniJump } from '@/common/zone/mini-jump'
import { isOne } from '@/common/values'
import { switchZone } from '@/common/zone'
import { once } from '@/platform/events'
import type { ZoneListItem } from '@/store/types'

/**
 * Switches the zone. On failure it shows a toast and ends the action, leaving the old zone in
 * place.
 */
export async function enterZone(zone: ZoneListItem) {
  need(await switchZone(zone), '区域切换失败，请稍后重试')
}

/** What a zone screen does once the customer has chosen. */
export function useZoneChoice() {
  const ways = useWays()

  /** Opens the first screen of the zone. */
  async function land() {
    await pause(500)
    ways.rgoto(landing())
  }

  /** Switches to the zone, wherever the customer goes meanwhile, and opens its first screen. */
  async function changeZone(zone: ZoneListItem) {
    const reply = await busy('加载中...', async () => {
      const settled = new Promise<void>(resolve => once('eGotoZone', resolve))
      await enterZone(zone)
      await settled
      return apiZoneChange().catch(() => undefined)
    })
    const jump = dataOf(reply)?.mini_jump
    const leaves = await offerMiniJump(jump)
    // With `force_jump` the zone is served only by another mini-program, so there is nothing to open.
    if (!(leaves && isOne(jump?.force_jump))) await land()
  }

  return { changeZone, land }
}
