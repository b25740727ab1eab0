import { Capacitor } from '@capacitor/core'
import { updateLatestBuyer } from '@/api/api-list'
import { asNow } from '@/api/service'
import { openOutside } from '@/platform/device/app'
import { download, installPackage, installPages } from '@/platform/device/package'
import { hideLoading, showLoading, showModal, showToast } from '@/platform/dialog/dialog'
import { getData, saveData } from '@/platform/storage'
import { systemService } from '@/settings'
import type { Code } from '@/store/types'
import { isOne } from '../values'

interface Update {
  version: string
  news: string
  is_update: Code
  downurl: string
  /** "1" makes the update mandatory. */
  force: Code
}

declare module '@/platform/storage' {
  interface Stored {
    /** An update has been offered in this visit. */
    isUpdateOffered: boolean
  }
}

declare module '@/api/replies' {
  interface Replies {
    '/update/latestV2': Update | null
  }
  interface BesideData {
    '/update/latestV2': { message?: string }
  }
}

/** The kinds of update, indexed by the request's `hu`: the whole app, or only its web files. */
const steps = [offerApp, renewPages]

/** Looks for a newer version. With `showTips` it also tells the customer when there is none. */
export async function __checkUpdate(showTips = false) {
  const tell = (text: string) => showTips && showToast(text)
  const send = asNow()
  for (const [hu, install] of steps.entries()) {
    const question = { version: systemService.appVersion, hu }
    const reply = await send(() => updateLatestBuyer(question))
    if (reply.status !== 1) return void tell(reason(reply))
    if (reply.data && Number(reply.data.is_update) === 1) return install(reply.data, showTips)
  }
  tell('当前已是最新版本')
}

const reason = (reply: { message?: string; msg?: string }) =>
  reply.message || reply.msg || JSON.stringify(reply)

const isSafe = (url: string, ending: string) => /^https:/i.test(url) && url.includes(ending)

/** Schemes that would run code inside the app or replace its page. */
const notOutside = ['javascript:', 'vbscript:', 'data:', 'blob:', 'file:', 'filesystem:', 'about:']

/**
 * App stores have their own schemes, so this is a blocklist. Parsing with `URL` catches disguised
 * schemes.
 */
function isInstallLink(url: string) {
  try {
    return url.includes('http') && !notOutside.includes(new URL(url).protocol)
  } catch {
    return false
  }
}

async function offerApp({ version, news, downurl, force }: Update, isAsked: boolean) {
  const isAndroid = Capacitor.getPlatform() === 'android'
  if (typeof downurl !== 'string') return
  if (isAndroid ? !isSafe(downurl, '.apk') : !isInstallLink(downurl)) return

  const isForced = isOne(force)
  // Each tab of the app looks for updates when it is first opened.
  if (!isForced && !isAsked && getData('isUpdateOffered')) return
  saveData('isUpdateOffered', true)
  const { confirm } = await showModal({
    title: '有新版本,请更新',
    content: `版本号：${version}\n${(news ?? '').replace(' *', '\n')}`,
    showCancel: !isForced,
    confirmText: '立即更新',
    cancelText: '取消',
    cancelColor: '#FF201F',
  })
  if (!confirm) return
  if (isAndroid) await installApp(downurl)
  else openOutside(downurl)
}

async function installApp(url: string) {
  let second = 0
  const progress = (share: number) => {
    const now = Math.floor(Date.now() / 1000)
    if (now === second) return
    second = now
    showLoading(`文件下载中...\n进度:${(share * 100).toFixed(2)}%`, true)
  }
  showLoading('文件下载中...', true)
  try {
    const path = await download(url, progress)
    showLoading('安装文件...', true)
    await installPackage(path)
  } finally {
    hideLoading()
  }
}

async function renewPages({ downurl }: Update) {
  if (typeof downurl !== 'string' || !isSafe(downurl, '.wgt')) return
  const restart = await installPages(downurl)
  if (!restart) return
  await showModal({
    title: '提示',
    content: '少量配置更新完毕，请重新打开',
    showCancel: false,
  })
  restart()
}
