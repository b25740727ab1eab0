import { busy, need, pause } from '@/common/action'
import { useWays } from '@/common/screen'
import { landing } from '@/common/zone/landing'
import { switchZone } from '@/common/zone'
import { once, type AppEvents } from '@/platform/events'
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
    const { opens } = await busy('加载中...', async () => {
      const settled = new Promise<AppEvents['eGotoZone']>(resolve => once('eGotoZone', resolve))
      await enterZone(zone)
      return settled
    })
    if (await opens) await land()
  }

  return { changeZone, land }
}
