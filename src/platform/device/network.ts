import type { ConnectionType } from '@capacitor/network'

/** Whatever fails without a line says no more than this. */
export const noLine = '当前网络已断开，请检查网络设置'
export const isOffline = () => navigator.onLine === false

export async function networkType(): Promise<ConnectionType> {
  const { Network } = await import('@capacitor/network')
  return (await Network.getStatus()).connectionType
}
