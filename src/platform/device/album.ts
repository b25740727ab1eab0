import { Capacitor } from '@capacitor/core'
import { showActionSheet, showToast } from '../dialog/dialog'
import { offerAppSettings } from './app'

const albumName = 'Tovira'

/** Saves a picture for the customer and tells them so. Says whether it is there. */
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

/** What a long press on a picture offers. */
export async function pictureMenu(url: string) {
  if ((await showActionSheet(['保存图片'])) === 0) await savePicture(url)
}

async function fetchPicture(url: string) {
  const response = await fetch(url)
  if (!response.ok) throw new Error(`${url}: ${response.status}`)
  return response.blob()
}

/** A browser has no album: the picture goes where it puts its downloads. */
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

/** The phone's side can load what stands on a server, but nothing that only this page holds. */
const isRemote = (url: string) => /^https?:/.test(url) && !url.startsWith(location.origin)

/** Android wants an album of the app's own. */
async function ownAlbum(Media: typeof import('@capacitor-community/media').Media) {
  if (Capacitor.getPlatform() !== 'android') return undefined
  const { path } = await Media.getAlbumsPath()
  // Refused when it is there already.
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
