import { randomBytes } from 'node:crypto'
import { extname } from 'node:path'
import { refuse, type Call } from '../protocol/call'
import { records, type Operator } from '../protocol/operator'

/** What the app uploaded, by the path under which the image host gives it back. */
export const uploads = records('uploads', () => new Map<string, File>())

const LARGEST = 10 * 1024 * 1024

/** Keeps a file and returns the path under which the image host gives it back. */
export function keep(operator: Operator, file?: File) {
  if (!file?.size) return refuse('没有收到文件')
  if (file.size > LARGEST) return refuse('文件不能超过 10 MB')
  const path = `/uploads/${randomBytes(8).toString('hex')}${extname(file.name) || '.png'}`
  uploads(operator).set(path, file)
  return path
}

/** The pictures of a form. Each must have been uploaded, or be one that the record already has. */
export function sentPictures({ operator, fields }: Call, kept: string[] = []) {
  const images = fields.images ? fields.images.split(',') : []
  if (images.length > 3) refuse('最多上传 3 张图片')
  if (!images.every(path => kept.includes(path) || uploads(operator).has(path)))
    refuse('图片不存在')
  return images
}
