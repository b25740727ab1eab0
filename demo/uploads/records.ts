import { refuse, type Call } from '../protocol/call'
import { records } from '../protocol/operator'

/** What the app uploaded, by the path under which the image host gives it back. */
export const uploads = records('uploads', () => new Map<string, File>())

/** The pictures of a form. Each must have been uploaded, or be one that the record already has. */
export function sentPictures({ operator, fields }: Call, kept: string[] = []) {
  const images = fields.images ? fields.images.split(',') : []
  if (images.length > 3) refuse('最多上传 3 张图片')
  if (!images.every(path => kept.includes(path) || uploads(operator).has(path)))
    refuse('图片不存在')
  return images
}
