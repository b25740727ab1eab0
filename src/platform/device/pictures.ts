import { Capacitor } from '@capacitor/core'
import { showActionSheet, showToast } from '../dialog/dialog'
import { offerAppSettings } from './app'
import { chooseFiles } from './file'

export type PictureSource = 'camera' | 'album'

interface Options {
  count?: number
  /** If this is left out, a phone asks the customer to choose camera or album. */
  source?: PictureSource
}

/** Large enough for every use in the app, small enough to upload over mobile data. */
const size = { quality: 80, width: 1920, height: 1920 }

const sources: PictureSource[] = ['camera', 'album']

/** Tells the customer if they have picked more pictures than there is room for. */
function atMost<T>(count: number, picked: T[]) {
  if (picked.length > count) showToast(`图片太多，只添加了前${count}张`)
  return picked.slice(0, count)
}

/**
 * Lets the customer take a photo or choose pictures. Returns local URLs for showing and uploading,
 * or an empty list if the customer cancels.
 */
export async function choosePictures({ count = 1, source }: Options = {}): Promise<string[]> {
  if (!Capacitor.isNativePlatform()) {
    const files = await chooseFiles('image/*', { several: count > 1, camera: source === 'camera' })
    // A computer also lets the customer pick other files.
    const pictures = files.filter(({ type }) => !type || type.startsWith('image/'))
    return atMost(count, pictures).map(file => URL.createObjectURL(file))
  }
  source ??= sources[await showActionSheet(['拍照', '从相册选择'])]
  if (!source) return []
  try {
    return atMost(count, await take(source, count))
  } catch (error) {
    const reason = String(error)
    if (reason.includes('denied')) await offerAppSettings('请允许使用相机和相册')
    // The camera plugin reports cancelling as an error.
    else if (!/cancel/i.test(reason)) throw error
    return []
  }
}

async function take(source: PictureSource, limit: number) {
  const { Camera, CameraResultType, CameraSource } = await import('@capacitor/camera')
  if (source === 'album') {
    const { photos } = await Camera.pickImages({ ...size, limit })
    return photos.map(photo => photo.webPath)
  }
  const photo = await Camera.getPhoto({
    ...size,
    source: CameraSource.Camera,
    resultType: CameraResultType.Uri,
  })
  return [photo.webPath!]
}

/** A picture's width and height in pixels, or undefined if it can't be read. */
export async function pictureSize(url: string) {
  const image = new Image()
  image.src = url
  try {
    await image.decode()
  } catch {
    return undefined
  }
  return { w: image.naturalWidth, h: image.naturalHeight }
}
