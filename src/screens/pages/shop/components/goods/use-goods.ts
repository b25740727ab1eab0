import { computed, nextTick, ref, shallowReactive, watch } from 'vue'
import { unasked } from '@/api/service'
import { useRecord, unlessEnded } from '@/common/loading'
import { enter, onPullDown, onShow, useQuery } from '@/common/screen'
import { getProfile } from '@/common/session'
import { isOne } from '@/common/values'
import type { Channel } from '@/modules/channel'
import { useStore } from '@/store'
import type { Code } from '@/store/types'
import { useGroups } from './use-groups'

/**
 * Loads the goods of the screen's query, their shop and the groups that can be joined, and again whenever
 * the screen is shown: meanwhile a deal may have begun or ended, or the shop opened.
 */
export function useGoods(channel: Channel) {
  const query = useQuery<'/pages/shop/goods' | '/pages/shop/goods-proxy'>()
  const good_id = ref<Code>(query.good_id ?? '')
  const store = useStore()

  const shop = useRecord(channel.askShop)
  const groups = useGroups(Number(query.groupon_open_id) || 0)

  const goods = useRecord(() => channel.askGoods(query, good_id.value), {
    // The cart clears a special price that has run out on the record itself.
    read: data => shallowReactive(channel.readGoods(data)),
    async onLoad(fresh) {
      // The cart checks the profile before it takes goods for new customers.
      if (isOne(fresh.is_new_buy) && store.userInfo.login) getProfile()
      if (fresh.shop_id) shop.load(fresh.shop_id).catch(unlessEnded)
      groups.load(fresh)
    },
  })
  const load = () => goods.load()

  /** Shows other goods of the shop instead. If they can't be loaded, the present ones stay. */
  function choose(id: Code) {
    good_id.value = id
    return load()
  }
  watch(
    () => goods.asking,
    isAsking => !isAsking && goods.value && (good_id.value = goods.value.id),
  )

  /** The first `onShow` must not repeat the load that `enter` starts. */
  let isLoad = true
  onShow(() => !isLoad && unasked(load))
  onPullDown(load)
  enter(
    () => {
      nextTick(() => (isLoad = false))
      return load()
    },
    { patience: 3000 },
  )

  return {
    good_id,
    goods,
    shop,
    groups,
    load,
    /** A sale's time is up. After the phone has slept, the goods are already being loaded. */
    endOfTime: () => goods.asking || load(),
    choose,
    goodsInfo: computed(() => goods.value),
    shopInfo: computed(() => shop.value),
  }
}
