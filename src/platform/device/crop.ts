import { showCover } from './cover'

/** Lets the customer cut a picture to what matters. Gives a local address; nothing when they leave. */
export const cropPicture = (picture: string, shape?: 'square') =>
  showCover<string>(() => import('./picture-cropper.vue'), { picture, shape })
