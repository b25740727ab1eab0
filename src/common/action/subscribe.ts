import { getMiniTemplates, requestSubscribeMessage } from '@/api/api-list'

declare module '@/api/replies' {
  interface Replies {
    '/customer2/getMiniTemplates': unknown[]
  }
}

/** Offers subscription messages for a scene such as "order". The app has none, so nothing is shown. */
export async function offerSubscription(scene: string, delay = 0) {
  await new Promise(resolve => setTimeout(resolve, delay))
  return requestSubscribeMessage(await getMiniTemplates({ scene }))
}
