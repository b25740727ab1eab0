import { refuse, type Endpoints } from '../protocol/call'
import { signedIn } from '../users/records'
import { keep } from './records'

export default {
  '/upload_img/start': call => {
    const { operator, file, fields } = call
    // Feedback takes no login, and neither do its pictures.
    if (fields._name_ !== 'my.createFeedback') signedIn(call)
    if (!fields._name_) return refuse('缺少上传用途')
    return { path1: keep(operator, fields._name_, file) }
  },
} satisfies Endpoints
