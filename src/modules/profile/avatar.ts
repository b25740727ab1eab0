import { handleOssImage } from '@/common/fun'
import { pickPictures } from '@/common/pictures'
import { uploadImgStart } from '@/common/pictures/upload'
import { cropPicture } from '@/platform/device/crop'
import { systemService } from '@/settings'

/** Lets the customer pick a picture and what of it is to be seen; nothing when they would rather not. */
export async function pickAvatar() {
  const [picture] = await pickPictures()
  return picture && cropPicture(picture, 'square')
}

/** Gives the path under which the server keeps the picture. */
export const storeAvatar = (file: string) => uploadImgStart({ _name_: 'my.saveProfile', file })

/** The messenger gives everybody a picture; whoever still has it has chosen none. */
export const hasAvatar = (avatar = '') =>
  Boolean(avatar) && handleOssImage(avatar) !== handleOssImage(systemService.defaultAvatarUrl)
