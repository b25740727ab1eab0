import { randomBytes } from 'node:crypto'
import { extname } from 'node:path'
import { refuse, type Endpoints } from '../protocol/call'
import { signedIn } from '../users/records'
import { uploads } from './records'

const MEGABYTE = 1024 * 1024

/** What can be printed besides pictures, by the end of its name. */
const documents = new Set(['.pdf', '.doc', '.docx', '.ppt', '.pptx', '.xls', '.xlsx', '.txt'])

/** Errands bring pictures and documents to print; everything else is a picture. */
function faultOf(file: File, use?: string) {
  const isPicture = file.type.startsWith('image/')
  const isDocument = documents.has(extname(file.name).toLowerCase())
  if (use === 'run.create' && !isPicture)
    return isDocument
      ? file.size > 20 * MEGABYTE && '文件不能超过 20 MB'
      : '只能打印图片、PDF、Word、PPT、Excel 和 TXT 文件'
  if (!isPicture) return '只能上传图片'
  return file.size > 10 * MEGABYTE && '图片不能超过 10 MB'
}

export default {
  '/upload_img/start': call => {
    const { file, fields } = call
    // Feedback takes no login, and neither do its pictures.
    if (fields._name_ !== 'my.createFeedback') signedIn(call)
    if (!file?.size) return refuse('没有收到文件')
    const fault = faultOf(file, fields._name_)
    if (fault) refuse(fault)
    if (!fields._name_) return refuse('缺少上传用途')
    const path = `/uploads/${randomBytes(8).toString('hex')}${extname(file.name) || '.png'}`
    uploads(call.operator).set(path, file)
    return { path1: path }
  },
} satisfies Endpoints
