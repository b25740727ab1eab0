import { randomBytes } from 'node:crypto'
import { extname } from 'node:path'
import { refuse, type Endpoints } from '../protocol/call'
import { signedIn } from '../users/records'
import { uploads } from './records'

const LARGEST = 10 * 1024 * 1024

export default {
  '/upload_img/start': call => {
    const { file, fields } = call
    // Feedback takes no login, and neither do its pictures.
    if (fields._name_ !== 'my.createFeedback') signedIn(call)
    if (!file?.size) return refuse('没有收到文件')
    if (!file.type.startsWith('image/')) return refuse('只能上传图片')
    if (file.size > LARGEST) return refuse('图片不能超过 10 MB')
    if (!fields._name_) return refuse('缺少上传用途')
    const path = `/uploads/${randomBytes(8).toString('hex')}${extname(file.name) || '.png'}`
    uploads(call.operator).set(path, file)
    return { path1: path }
  },
} satisfies Endpoints
