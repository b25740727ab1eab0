import { getMiniTemplates, requestSubscribeMessage } from '@/api/api-list'

declare module '@/api/replies' {
  interface Replies {
    '/customer2/getMiniTemplates': unknown[] | null
  }
}

/** Offers subscription messages for a scene such as "order". The app has none, so nothing is shown. */
export const offerSubscription = async (scene: string) =>
  requestSubscribeMessage(await getMiniTemplates({ scene }))
