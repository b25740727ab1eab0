export type EntryQuery = Record<string, unknown> & {
  isShare?: boolean
  zone_id?: string
  market_invite_uid?: string
  /** The text of a scanned code. */
  q?: string
}

declare module '@/platform/events' {
  interface AppEvents {
    /** An entry screen has opened and asks for the start-up to run. */
    initInfo: EntryQuery | void
    /** The start-up has finished, and entry screens can load. */
    start_index: void
    /** The start-up failed, so `start_index` won't come. */
    start_failed: { hasLine: boolean }
    /**
     * The requests that follow a change of zone have finished. `opens` is whether the zone has screens
     * here, which the customer may yet be asked about.
     */
    eGotoZone: { opens: Promise<boolean> }
  }
}
