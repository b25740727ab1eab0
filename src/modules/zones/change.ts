import { apiZoneChange } from '@/api/api-list'
import { busy, need, pause } from '@/common/action'
import { rgoto } from '@/common/fun'
import { dataOf } from '@/common/loading'
import { landing } from '@/common/zone/landing'
import { offerMiniJump } from '@/common/zone/mini-jump'
import { isOne } from '@/common/values'
import { switchZone } from '@/common/zone'
import { once } from '@/platform/events'
import type { ZoneListItem } from '@/store/types'

/** Ends the action where the zone can't be had: the customer is where they were before. */
export async function enterZone(zone: ZoneListItem, options?: Parameters<typeof switchZone>[1]) {
  need(await switchZone(zone, options), '区域切换失败，请稍后重试')
}

/** Leaves the zone screens for the first screen of the zone. */
export async function land() {
  await pause(500)
  rgoto(landing())
}

/** What a choice on the zone screens leads to. */
export async function changeZone(zone: ZoneListItem) {
  const reply = await busy('加载中...', async () => {
    const settled = new Promise<void>(resolve => once('eGotoZone', resolve))
    await enterZone(zone, { stays: true })
    await settled
    return apiZoneChange().catch(() => undefined)
  })
  const jump = dataOf(reply)?.mini_jump
  const leaves = await offerMiniJump(jump)
  // A zone that is served elsewhere only has nothing to show here.
  if (!(leaves && isOne(jump?.force_jump))) await land()
}
