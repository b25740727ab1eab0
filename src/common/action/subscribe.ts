import { getMiniTemplates, requestSubscribeMessage } from '@/api/api-list'

/** Asks whether the customer wants messages about something ("order", "coupon" ...). */
export async function offerSubscription(scene: string, delay = 0) {
  await new Promise(resolve => setTimeout(resolve, delay))
  return requestSubscribeMessage(await getMiniTemplates({ scene }))
}
