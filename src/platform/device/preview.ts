import { showCover } from './cover'

/** Shows pictures full-screen, beginning at the index `start`. */
export async function previewPictures(pictures: string[], start = 0) {
  if (pictures.length) await showCover(() => import('./picture-preview.vue'), { pictures, start })
}
