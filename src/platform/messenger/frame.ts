import { shallowRef } from 'vue'
import { systemService } from '@/settings'
import { appCovered } from '../stack/stack'

/** What one of the messenger's pages tells the app. */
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
  /** Without an answer the customer has gone back. */
  close: (answer?: Answer) => void
}

/** The messenger's page that lies over the app. */
export const page = shallowRef<Page>()

/** Lays one of the messenger's pages over the app. Settles when it is closed, in whatever way. */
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
