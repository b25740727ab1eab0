import { getMiniTemplates, requestSubscribeMessage } from '@/api/api-list'

declare module '@/api/replies' {
  interface Replies {
    '/customer2/getMiniTemplates': unknown[]
  }
}

/** Asks whether the customer wants messages about something ("order", "coupon" ...). */
export async function offerSubscription(scene: string, delay = 0) {
  await new Promise(resolve => setTimeout(resolve, delay))
  return requestSubscribeMessage(await getMiniTemplates({ scene }))
}
