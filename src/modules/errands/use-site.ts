import { computed, reactive, shallowRef, type Ref } from 'vue'
import { addressAllList } from '@/api/api-list'
import { unasked } from '@/api/service'
import { isNear } from '@/common/fun'
import { peek } from '@/common/hand-over'
import { unlessEnded, useRecord } from '@/common/loading'
import { lookAgain } from '@/common/place'
import { onBack } from '@/common/screen'
import { same } from '@/common/values'
import { useStore } from '@/store'
import type { Address } from '../address'
import type { RunType } from './records'
import type { Known, Site } from './standing'
import type { Choices } from './state'

/** What is known of the customer's places. */
function useKnown(shop?: Known['shop']) {
  const store = useStore()
  /** Those that were saved a moment ago: the book is still being read again. */
  const saved = shallowRef<Address[]>([])
  const book = useRecord(() => addressAllList({}, { repeats: true }), {
    of: { kind: 'address' },
    read: groups => (groups ?? []).flat(),
    isEmpty: () => false,
    onLoad: () => (saved.value = []),
  })
  const home = shallowRef(peek('homeAddress'))

  function look() {
    home.value = peek('homeAddress')
    return lookAgain()
  }
  /** Only customers have a book. Nobody has asked for it, so nobody hears of a failure. */
  const readBook = () =>
    store.userInfo.login ? unasked(() => book.load()).catch(unlessEnded) : undefined
  onBack(() => {
    // They may have signed in meanwhile.
    if (book.state === 'loading' && !book.asking) readBook()
    return look()
  })

  const known: Known = reactive({
    pin: computed(() => {
      const { mapPin: pin } = store
      return pin.location && same(pin.zone_id, store.zone_id) ? pin : undefined
    }),
    here: computed(() => (store.lastFix.at ? store.riderLocationInfo : undefined)),
    // Until the map service has named where the phone is, the place is that of an earlier fix.
    since: computed<number | undefined>((before = 1) =>
      isNear(store.riderLocationInfo.location, store.lastFix.location) ? store.lastFix.at : before,
    ),
    home,
    book: computed(() => book.value),
    saved,
    mobile: computed(() => store.userInfo.mobile),
    shop,
  }) as Known

  return {
    known,
    book,
    look,
    readBook,
    learn: (address: Address) => (saved.value = [address, ...saved.value]),
  }
}

export type Places = ReturnType<typeof useKnown>

interface Terms {
  chosen: Choices | Ref<Choices>
  type?: () => RunType | null | undefined
  fromMerchantCode?: boolean
  /** Where the runner starts, if a merchant's code says so. */
  shop?: Known['shop']
}

/** What each screen needs that shows where an errand begins and ends. */
export function useSite({ chosen, type, fromMerchantCode = false, shop }: Terms) {
  const store = useStore()
  const places = useKnown(shop)
  const site: Site = reactive({
    typeInfo: computed(() => type?.() ?? undefined),
    settingsInfo: computed(() => store.settings),
    fromMerchantCode,
    chosen,
    known: places.known,
  })
  return { site, places }
}
