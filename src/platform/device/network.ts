import type { ConnectionType } from '@capacitor/network'

/** How the phone is connected; "none" when it isn't. */
export async function networkType(): Promise<ConnectionType> {
  const { Network } = await import('@capacitor/network')
  return (await Network.getStatus()).connectionType
}
