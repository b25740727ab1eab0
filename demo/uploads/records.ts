import { randomBytes } from 'node:crypto'
import { extname } from 'node:path'
import { refuse, type Call } from '../protocol/call'
import { records, type Operator } from '../protocol/operator'

/** What the app uploaded, by the path under which the image host gives it back. */
export const uploads = records('uploads', () => new Map<string, File>())

const LARGEST = 20 * 1024 * 1024

/** What can be printed besides pictures, by the end of its name. */
const documents = new Set(['.pdf', '.doc', '.docx', '.ppt', '.pptx', '.xls', '.xlsx', '.txt'])

/** Errands bring pictures and documents to print; everything else is a picture. */
function faultOf(file: File, use: string) {
  const isPicture = file.type.startsWith('image/')
  const isDocument = documents.has(extname(file.name).toLowerCase())
  if (use === 'run.create' && !isPicture)
    return isDocument
      ? file.size > LARGEST && '文件不能超过 20 MB'
      : '只能打印图片、PDF、Word、PPT、Excel 和 TXT 文件'
  if (!isPicture) return '只能上传图片'
  return file.size > LARGEST && '图片不能超过 20 MB'
}

/** Keeps a file and returns the path under which the image host gives it back. */
export function keep(operator: Operator, use: string, file?: File) {
  if (!file?.size) return refuse('没有收到文件')
  const fault = faultOf(file, use)
  if (fault) refuse(fault)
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
