import type { ConnectionType } from '@capacitor/network'

export async function networkType(): Promise<ConnectionType> {
  const { Network } = await import('@capacitor/network')
  return (await Network.getStatus()).connectionType
}
