import { choosePictures } from '@/platform/device/pictures'
import { commonPermissionWindows } from '../device-api'
import { upload, uploading } from './upload'

export { picturesThere } from './file'
export { sendFile } from './send-file'
export { uploading } from './upload'

/** Explains the permission, then lets the customer pick pictures. The list is empty if they decline. */
export const pickPictures = async (options?: Parameters<typeof choosePictures>[0]) =>
  (await commonPermissionWindows('appChooseImage')) ? choosePictures(options) : []

/** A picture in a form. `stored` is its path on the server, which a new picture doesn't have yet. */
export interface Picture {
  shown: string
  stored?: string
}

const isNew = ({ stored }: Picture) => !stored

/** A picture that the server already has. */
export const storedPicture = (path: string): Picture => ({ shown: path, stored: path })

/** When one of several parallel uploads fails, the others may still be running at the retry. */
const running = new WeakMap<Picture, Promise<string>>()

/** The path is saved on the picture, so that a retry doesn't upload it again. */
async function store(picture: Picture, _name_: string) {
  if (picture.stored) return picture.stored
  const path = running.get(picture) ?? upload({ _name_, file: picture.shown })
  running.set(picture, path)
  return (picture.stored = await path.finally(() => running.delete(picture)))
}

const storing = <T>(pictures: Picture[], work: () => Promise<T>) =>
  pictures.some(isNew) ? uploading(work) : work()

/** Uploads the new pictures one after another and returns all server paths in the pictures' order. */
export const storePictures = (pictures: Picture[], name: string) =>
  storing(pictures, async () => {
    const paths: string[] = []
    for (const picture of pictures) paths.push(await store(picture, name))
    return paths
  })

/** Uploads the new pictures in parallel. Their paths follow the existing ones in order of arrival. */
export const storePicturesTogether = (pictures: Picture[], name: string) =>
  storing(pictures, async () => {
    const paths = pictures.flatMap(({ stored }) => stored || [])
    const fresh = pictures.filter(isNew)
    await Promise.all(fresh.map(async picture => paths.push(await store(picture, name))))
    return paths
  })
