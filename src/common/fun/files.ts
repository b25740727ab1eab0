import { Capacitor } from '@capacitor/core'
import { asDataUrl } from '@/platform/device/album'
import { uuid } from './ids'

type Download = { status: 1; filePath: string } | { status: 0; filePath?: string; msg?: string }

type OnDownload = (result: Download) => void

async function download(url: string): Promise<Download> {
  try {
    const response = await fetch(url, { signal: AbortSignal.timeout(60_000) })
    const filePath = URL.createObjectURL(await response.blob())
    return { status: response.status === 200 ? 1 : 0, filePath }
  } catch (error) {
    return { status: 0, msg: JSON.stringify({ errMsg: String(error) }) }
  }
}

/**
 * Saves a picture permanently and returns its URL. A browser can't keep files, so it gets a data
 * URL.
 */
async function keep(file: string) {
  const picture = await (await fetch(file)).blob()
  const content = await asDataUrl(picture)
  if (!Capacitor.isNativePlatform()) return content
  const { Directory, Filesystem } = await import('@capacitor/filesystem')
  const { uri } = await Filesystem.writeFile({
    path: `${uuid('')}.${picture.type.split('/')[1]}`,
    data: content.split(',')[1],
    directory: Directory.Data,
  })
  return Capacitor.convertFileSrc(uri)
}

async function saveImage(url: string): Promise<Download> {
  const { status, filePath } = await download(url)
  if (!status || !filePath) return { status: 0, msg: 'downloadFile失败,url:' + url }
  try {
    return { status: 1, filePath: await keep(filePath) }
  } catch {
    return { status: 0, msg: 'saveFile失败,file:' + filePath }
  } finally {
    URL.revokeObjectURL(filePath)
  }
}

/** Downloads a file to a blob URL, which lasts until the app ends. */
export const downloadFile = (url: string, callback: OnDownload) => void download(url).then(callback)

/** Downloads a picture to a URL that survives a restart. */
export const saveWebImage = (url: string, callback: OnDownload) => saveImage(url).then(callback)
