import { showCover } from './cover'

/** Shows pictures in full size, beginning with one of them. */
export async function previewPictures(pictures: string[], start = 0) {
  if (pictures.length) await showCover(() => import('./picture-preview.vue'), { pictures, start })
}
