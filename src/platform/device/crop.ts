import { showCover } from './cover'

/** Lets the customer crop a picture. Resolves with a local URL, or undefined if they cancel. */
export const cropPicture = (picture: string, shape?: 'square') =>
  showCover<string>(() => import('./picture-cropper.vue'), { picture, shape })
