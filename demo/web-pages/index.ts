/*
 * Serves the web pages that the app shows inside itself, and receives the files to be printed.
 * Most pages put their content into the shared frame built by page, while the partners page is a
 * complete document of its own. Pages that greet the user find the name by the token in the query;
 * the upload takes its token from the form body instead.
 */
import { Hono, type Context } from 'hono'
import { html } from 'hono/html'
import { Reply } from '../protocol/call'
import type { Operator } from '../protocol/operator'
import { keep } from '../uploads/records'
import { visitor } from '../users/records'
import { partnersPage } from './partners'
import { printUpload } from './print-upload'

type Html = ReturnType<typeof html>

/**
 * The html tag in page escapes this string like any other text. It must therefore stay free of
 * quotes, ampersands and angle brackets: a child selector would arrive as "&gt;" and break the
 * rule.
 */
const look = `
  body { margin: 0; padding: 20px 16px; font: 16px/1.6 system-ui, sans-serif; color: #222; background: #f8f8f8 }
  h1 { margin: 8px 0 4px; font-size: 22px }
  p { margin: 0 0 20px; color: #666 }
  .card { display: grid; gap: 14px; padding: 18px 16px; background: #fff; border-radius: 12px }
  input { box-sizing: border-box; width: 100%; height: 46px; padding: 0 12px; font: inherit; background: #f5f5f6; border: 0; border-radius: 8px }
  button { height: 48px; font: inherit; color: #fff; background: linear-gradient(90deg, #ff8725, #f37a1f); border: 0; border-radius: 24px }
  table { width: 100%; border-spacing: 4px; table-layout: fixed; font-size: 12px; line-height: 1.35; text-align: center }
  th { font-weight: 400; color: #999 }
  td { height: 58px; background: #fff; border-radius: 6px }
  td.on { color: #b4520f; background: #ffe9d6 }`

/**
 * The content has to come from the html tag, since a plain string would be escaped and shown as
 * text.
 */
const page = (title: string, content: Html) =>
  html`<!doctype html>
    <html lang="zh-CN">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1" />
        <title>${title}</title>
        <style>
          ${look}
        </style>
      </head>
      <body>
        <h1>${title}</h1>
        ${content}
      </body>
    </html>`

const applications: Record<string, [title: string, offer: string, name: string]> = {
  rider: ['成为云澜骑手', '时间自由，多劳多得，当天提现', '您的姓名'],
  shop: ['让街坊点到您的店', '入驻免费，三天开张，配送我们来', '店铺名称'],
}

/**
 * The timetable picks from this list by (day + row * 2) % 7, so its length must stay 7. Thursday
 * is day 3, and its 16:00 lesson in row 3 gives 9 % 7 = 2, 线性代数.
 */
const courses = ['高等数学', '大学英语', '线性代数', '体育', '程序设计', '近代史', '物理实验']

/** Three lessons a day, each on every other weekday. */
const lessons = ['08:30', '10:20', '14:00', '16:00'].map((time, row) => ({
  time,
  days: [0, 1, 2, 3, 4].map(day => ((day + row) % 2 ? '' : courses[(day + row * 2) % 7])),
}))

/** The web pages that the app shows inside itself, and tells who is looking. */
export function webPages(operator: Operator) {
  // A missing or unknown token yields a request to log in where the name would stand, so the page
  // still opens for visitors.
  const nameOf = (c: Context) =>
    visitor({ operator, token: c.req.query('token') ?? '' })?.nick_name ?? '请先登录'

  return new Hono()
    .get('/join', c => {
      // A missing or unknown kind of application falls back to the rider's form.
      const [title, offer, name] = applications[c.req.query('as') ?? ''] ?? applications.rider
      return c.html(
        page(
          title,
          html`<p>${nameOf(c)}，您好！${offer}。</p>
            <form class="card" method="post">
              <input placeholder="${name}" aria-label="${name}" required />
              <input placeholder="联系电话" aria-label="联系电话" type="tel" required />
              <button>提交申请</button>
            </form>`,
        ),
      )
    })
    .post('/join', c => c.html(page('申请已收到', html`<p>我们会在一个工作日内联系您。</p>`)))
    .get('/timetable', c =>
      c.html(
        page(
          '本周课程',
          html`<p>${nameOf(c)}的课程表</p>
            <table>
              <tr>
                <th></th>
                ${['一', '二', '三', '四', '五'].map(day => html`<th>周${day}</th>`)}
              </tr>
              ${lessons.map(
                ({ time, days }) =>
                  html`<tr>
                    <th>${time}</th>
                    ${days.map(course => html`<td class="${course && 'on'}">${course}</td>`)}
                  </tr>`,
              )}
            </table>`,
        ),
      ),
    )
    .get('/partners', c => c.html(partnersPage))
    .get('/print-upload', c => c.html(page('上传要打印的文件', printUpload)))
    .post('/print-upload', async c => {
      const { token, file } = await c.req.parseBody()
      // String turns a missing token into "undefined", which matches no session. The refusal
      // carries msg without data, and the page's script shows it as its status.
      if (!visitor({ operator, token: String(token) })) return c.json({ msg: '请先登录' })
      if (!(file instanceof File)) return c.json({ msg: '没有收到文件' })
      try {
        return c.json({
          data: { fileName: file.name, serverPath: keep(operator, 'run.create', file) },
        })
      } catch (error) {
        // A thrown Reply is a refusal, and its body goes to the page as ordinary JSON. Anything
        // else is a real failure and is left to Hono.
        if (error instanceof Reply) return c.json(error.body)
        throw error
      }
    })
}
