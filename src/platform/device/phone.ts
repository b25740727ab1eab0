import { Capacitor } from '@capacitor/core'
import { showModal, showToast } from '../dialog/dialog'
import { copyText } from './clipboard'

/** A desktop browser can't place a call, so it shows the number instead. */
const canCall = () => Capacitor.isNativePlatform() || matchMedia('(pointer: coarse)').matches

export function dial(number: string) {
  if (canCall()) location.href = 'tel:' + number
  else showNumber(number)
}

async function showNumber(number: string) {
  const { confirm } = await showModal({ title: '拨打电话', content: number, confirmText: '复制' })
  if (confirm && (await copyText(number))) showToast('复制成功')
}
