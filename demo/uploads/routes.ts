import { refuse, type Endpoints } from '../protocol/call'
import { signedIn } from '../users/records'
import { keep } from './records'

export default {
  '/upload_img/start': call => {
    const { file, fields } = call
    // Feedback takes no login, and neither do its pictures.
    if (fields._name_ !== 'my.createFeedback') signedIn(call)
    if (!fields._name_) return refuse('缺少上传用途')
    // An errand takes a file to print as well as photos.
    const mayBeAny = fields._name_ === 'run.create'
    if (file && !mayBeAny && !file.type.startsWith('image/')) return refuse('只能上传图片')
    return { path1: keep(call.operator, file) }
  },
} satisfies Endpoints
