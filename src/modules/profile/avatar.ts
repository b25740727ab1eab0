import { handleOssImage } from '@/common/fun'
import { pickPictures } from '@/common/pictures'
import { uploadImgStart } from '@/common/pictures/upload'
import { cropPicture } from '@/platform/device/crop'
import { systemService } from '@/settings'

/** Lets the customer pick a picture and crop it. The result is empty if they cancel. */
export async function pickAvatar() {
  const [picture] = await pickPictures()
  return picture && cropPicture(picture, 'square')
}

/** Uploads the picture and returns its path on the server. */
export const storeAvatar = (file: string) => uploadImgStart({ _name_: 'my.saveProfile', file })

/** Everybody starts with a default avatar, which does not count as having one. */
export const hasAvatar = (avatar = '') =>
  Boolean(avatar) && handleOssImage(avatar) !== handleOssImage(systemService.defaultAvatarUrl)
