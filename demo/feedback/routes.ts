import { refuse, type Endpoints } from '../protocol/call'
import { sentPictures } from '../uploads/records'
import { visitor } from '../users/records'
import { feedbacks, feedbackTypes } from './records'

export default {
  '/my/feedbackTypes': ({ operator }) => feedbackTypes(operator),

  '/my/createFeedback': call => {
    const { operator, fields } = call
    const { type = '', phone = '', content = '' } = fields
    if (!feedbackTypes(operator).some(({ name }) => name === type)) refuse('请选择问题类型')
    if (!/^\d{7,11}$/.test(phone)) refuse('联系电话不正确')
    if (!content.trim()) refuse('请填写反馈内容')
    const all = feedbacks(operator)
    all.push({
      id: 8001 + all.length,
      uid: visitor(call)?.uid,
      type,
      phone,
      content,
      images: sentPictures(call),
      created_at: operator.now(),
    })
  },
} satisfies Endpoints
