import { choosePictures } from '@/platform/device/pictures'
import { busy } from '@/platform/dialog/dialog'
import { commonPermissionWindows } from '../device-api'
import { upload } from './upload'

/** Lets the customer pick pictures, once they know what for. None when they would rather not. */
export const pickPictures = async (options?: Parameters<typeof choosePictures>[0]) =>
  (await commonPermissionWindows('appChooseImage')) ? choosePictures(options) : []

/** A picture of a form. `stored` is where the server keeps it, as the form sends it; a new one has none yet. */
export interface Picture {
  shown: string
  stored?: string
}

const isNew = ({ stored }: Picture) => !stored

/** The place of a new picture is remembered, so that a second try doesn't upload it again. */
const store = async (picture: Picture, _name_: string) =>
  (picture.stored ||= await upload({ _name_, file: picture.shown }))

const uploading = <T>(pictures: Picture[], work: () => Promise<T>) =>
  pictures.some(isNew) ? busy('上传中...', work) : work()

/** The pictures' places on the server, in their order. New ones are uploaded one after the other. */
export const storePictures = (pictures: Picture[], name: string) =>
  uploading(pictures, async () => {
    const paths: string[] = []
    for (const picture of pictures) paths.push(await store(picture, name))
    return paths
  })

/** The same, all at once: first those that were there, then the new ones as they arrive. */
export const storePicturesTogether = (pictures: Picture[], name: string) =>
  uploading(pictures, async () => {
    const paths = pictures.flatMap(({ stored }) => stored || [])
    const fresh = pictures.filter(isNew)
    await Promise.all(fresh.map(async picture => paths.push(await store(picture, name))))
    return paths
  })
