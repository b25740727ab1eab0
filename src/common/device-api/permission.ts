import { showModal } from '@/platform/dialog/dialog'
import { getData, saveData } from '@/platform/storage'
import { useStore } from '@/store'

const texts = {
  appGetLocation: '是否允许APP获取定位？用于获取你附近的店铺或者附近骑手与你的距离。',
  appChooseImage:
    '是否允许APP获取你的相机以及相册？用于你拍照上传图片或者相册选择图片上传，扫码、图片识别等。',
  appChooseLocation: '是否允许APP获取你的位置？用于获取你附近地址，方便选址。',
  appMakePhoneCall: '是否允许APP申请电话权限？用于拨打电话。',
}

type Permission = keyof typeof texts

declare module '@/platform/storage' {
  // eslint-disable-next-line @typescript-eslint/no-empty-object-type
  interface Stored extends Record<Permission, boolean> {}
}

const ios = 2

/** The open dialogs, shared so that the customer answers once when several screens ask together. */
const open = new Map<Permission, Promise<boolean>>()

async function ask(kind: Permission) {
  const { confirm } = await showModal({
    title: '提示',
    content: texts[kind],
    confirmText: '继续',
    showCancel: getData('provider') !== ios,
  })
  if (confirm) saveData(kind, true)
  return confirm
}

/** Explains a permission before the phone asks for it: once, or every time during app store review. */
export function commonPermissionWindows(kind: Permission): Promise<boolean> {
  if (getData(kind) && !useStore().isAudit) return Promise.resolve(true)
  const answer = open.get(kind) ?? ask(kind).finally(() => open.delete(kind))
  open.set(kind, answer)
  return answer
}
