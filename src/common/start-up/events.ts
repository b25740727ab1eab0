export type EntryQuery = Record<string, unknown> & {
  isShare?: boolean
  zone_id?: string
  market_invite_uid?: string
  /** The text of a scanned code. */
  q?: string
}

declare module '@/platform/events' {
  interface AppEvents {
    /** An entry screen is there and waits. */
    initInfo: EntryQuery | void
    /** Everything that entry screens wait for is in. */
    start_index: void
    /** The start-up ended without it. */
    start_failed: void
    /** The end of what follows a change of zone. */
    eGotoZone: void
    /** The device was located anew. */
    refreshMapLocation: string
  }
}
