import { shallowRef } from 'vue'
import { systemService } from '@/settings'
import { appCovered } from '../stack/stack'

/** The message that a messenger page posts to the app. */
export interface Answer {
  source: 'messenger'
  ok: boolean
  authResult?: unknown
  code?: string
  msg?: string
}

interface Page {
  url: string
  origin: string
  /** Called without an answer when the customer goes back. */
  close: (answer?: Answer) => void
}

/** The messenger page that is open above the app, if any. */
export const page = shallowRef<Page>()

/** Opens a messenger page above the app. Resolves when the page closes, however that happens. */
export function openPage(name: string, query: Record<string, string> = {}) {
  page.value?.close()
  const url = new URL(`${systemService.messengerHost}/${name}`)
  url.search = String(new URLSearchParams({ ...query, origin: location.origin }))
  appCovered.value = true
  return new Promise<Answer>(resolve => {
    page.value = {
      url: url.href,
      origin: url.origin,
      close(answer = { source: 'messenger', ok: false }) {
        page.value = undefined
        appCovered.value = false
        resolve(answer)
      },
    }
  })
}
