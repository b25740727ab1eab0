/*
 * Recognises the text in an uploaded picture for a signed-in customer and answers with the lines
 * found and their number.
 */
import { refuse, type Endpoints } from '../protocol/call'
import { uploads } from '../uploads/records'
import { signedIn } from '../users/records'

export default {
  '/ocr/ocrImage': async call => {
    signedIn(call)
    const file = uploads(call.operator).get(call.fields.img_url ?? '')
    if (!file) return refuse('图片不存在')
    // The models are large, so they are loaded on first use.
    const { readPhoto } = await import('./read')
    // A failure while reading becomes a refusal; a failed import is not caught here.
    const lines = await readPhoto(new Uint8Array(await file.arrayBuffer())).catch(() =>
      refuse('图片无法识别，请换一张'),
    )
    return {
      result: { words_result: lines.map(words => ({ words })), words_result_num: lines.length },
    }
  },
} satisfies Endpoints
