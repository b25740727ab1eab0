/*
 * Takes in feedback and shows it to the signed-in customer who sent it. New feedback is checked,
 * stored with an empty answer, and given a standard answer by a timer.
 */
import { refuse, type Endpoints } from '../protocol/call'
import { sentPictures } from '../uploads/records'
import { signedIn, visitor } from '../users/records'
import { feedbacks, feedbackTypes } from './records'

/** How long feedback takes to be handled, in seconds. */
const HANDLED = 60

export default {
  '/my/feedbackTypes': ({ operator }) => feedbackTypes(operator),

  '/my/createFeedback': call => {
    const { operator, fields } = call
    const { type = '', phone = '', content = '' } = fields
    if (!feedbackTypes(operator).some(({ name }) => name === type)) refuse('请选择问题类型')
    // Digits only: a number written with a dash or a space is refused.
    if (!/^\d{7,11}$/.test(phone)) refuse('联系电话不正确')
    if (!content.trim()) refuse('请填写反馈内容')
    const all = feedbacks(operator)
    // Ids count up from 8001 and stay unique as long as nothing is removed from the list.
    const feedback = {
      id: 8001 + all.length,
      uid: visitor(call)?.uid,
      type,
      phone,
      content,
      images: sentPictures(call),
      created_at: operator.now(),
      dispose_contents: '',
    }
    all.push(feedback)
    // The timer changes the very object that was pushed, so the stored entry gets the answer.
    operator.after(
      HANDLED,
      () => (feedback.dispose_contents = '感谢您的反馈，我们已经核实并处理。'),
    )
  },

  '/home/getFeedback': call => {
    const { uid } = signedIn(call)
    // Feedback from a visitor has no uid and so matches nobody here.
    const found = feedbacks(call.operator).find(
      feedback => feedback.uid === uid && String(feedback.id) === call.fields._id,
    )
    return found ?? refuse('反馈不存在')
  },
} satisfies Endpoints
