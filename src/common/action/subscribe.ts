import { getMiniTemplates, requestSubscribeMessage } from '@/api/api-list'
import { pause } from '../rate'

declare module '@/api/replies' {
  interface Replies {
    '/customer2/getMiniTemplates': unknown[] | null
  }
}

/** Offers subscription messages for a scene such as "order". The app has none, so nothing is shown. */
export async function offerSubscription(scene: string, delay = 0) {
  await pause(delay)
  return requestSubscribeMessage(await getMiniTemplates({ scene }))
}
