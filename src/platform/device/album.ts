import { Capacitor } from '@capacitor/core'
import { showActionSheet, showToast } from '../dialog/dialog'
import { offerAppSettings } from './app'

const albumName = 'Tovira'

/** Saves a picture, tells the customer the outcome and returns whether it was saved. */
export async function savePicture(url: string) {
  try {
    await (Capacitor.isNativePlatform() ? saveToAlbum(url) : saveAsFile(url))
  } catch (error) {
    console.error('picture: not saved', url, error)
    if ((error as { code?: string }).code === 'accessDenied') {
      await offerAppSettings('小程序未开启保存到相册权限')
    } else {
      showToast('图片保存失败')
    }
    return false
  }
  showToast('图片保存成功', { icon: 'success' })
  return true
}

/** The menu for a long press on a picture. */
export async function pictureMenu(url: string) {
  if ((await showActionSheet(['保存图片'])) === 0) await savePicture(url)
}

async function fetchPicture(url: string) {
  const response = await fetch(url)
  if (!response.ok) throw new Error(`${url}: ${response.status}`)
  return response.blob()
}

/** A browser has no photo album, so the picture is downloaded as a file. */
async function saveAsFile(url: string) {
  const picture = await fetchPicture(url)
  const link = document.createElement('a')
  link.href = URL.createObjectURL(picture)
  link.download = `${albumName}-${Date.now()}.${picture.type.split('/')[1]?.split('+')[0]}`
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}

async function saveToAlbum(url: string) {
  const { Media } = await import('@capacitor-community/media')
  await Media.savePhoto({
    path: isRemote(url) ? url : await asDataUrl(await fetchPicture(url)),
    albumIdentifier: await ownAlbum(Media),
  })
}

/** The native plugin can download from a server, but can't read blob URLs or the app's own files. */
const isRemote = (url: string) => /^https?:/.test(url) && !url.startsWith(location.origin)

/** Android saves photos only to an album that belongs to the app. */
async function ownAlbum(Media: typeof import('@capacitor-community/media').Media) {
  if (Capacitor.getPlatform() !== 'android') return undefined
  const { path } = await Media.getAlbumsPath()
  // `createAlbum` rejects if the album exists already.
  await Media.createAlbum({ name: albumName }).catch(() => {})
  return `${path}/${albumName}`
}

export const asDataUrl = (file: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(reader.result as string)
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(file)
  })
