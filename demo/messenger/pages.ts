/*
 * Builds the HTML of the messenger's pages from small shared pieces, each page passing its content
 * to one common frame. The names of form fields are those that the POST routes read, and page.js
 * handles the buttons: a form with an action is posted there, one without is answered as ok at
 * once, and data-cancel answers that the person declined. The hidden end section is what page.js
 * reveals when there is no app to tell.
 */
import { html } from 'hono/html'
import type { Bill, Person } from './index'
import { noPicture } from './messages'

/**
 * Taken from html itself, because its result may also be a promise.
 */
type Html = ReturnType<typeof html>

/** `html` escapes every interpolated value, so query parameters can't inject markup. */
const page = (title: string, content: Html, look = '') =>
  html`<!doctype html>
    <html lang="zh-CN">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1, viewport-fit=cover" />
        <title>${title}</title>
        <link rel="stylesheet" href="page.css" />
        <script src="page.js"></script>
      </head>
      <body class="${look}">
        <header>
          <button type="button" data-cancel aria-label="返回"></button>
          <h1>${title}</h1>
        </header>
        <main>${content}</main>
        <footer>演示页面，代替手机里的微信和支付宝，不会产生真实付款</footer>
        <section id="end" hidden>
          <i class="tick"></i>
          <h2></h2>
          <p>可以返回 Tovira 了</p>
        </section>
      </body>
    </html>`

/**
 * Full addresses and blobs stay as they are; any other path is served below /oss, so
 * '/fixed/buyer/user/avatar.png' becomes '/oss/fixed/buyer/user/avatar.png'.
 */
const picture = (path: string) => (/^(https?|blob):/.test(path) ? path : `/oss${path}`)

const app = html`<div class="app"><b>T</b><span>Tovira</span></div>`

/**
 * The refusing button needs type="button", or a click on it would submit the form as well.
 */
const buttons = (yes: string, no: string) =>
  html`<p class="buttons">
    <button type="submit">${yes}</button>
    <button type="button" data-cancel>${no}</button>
  </p>`

/**
 * All rows share the name openid, which makes them one radio group and posts a single choice.
 */
const person = ({ openid, nick_name, avatar_url }: Person, chosen: boolean) =>
  html`<label class="row">
    <img src="${picture(avatar_url)}" alt="" />
    <span>${nick_name}</span>
    <input type="radio" name="openid" value="${openid}" ${chosen ? 'checked' : ''} />
  </label>`

/**
 * The first person is preselected. The extra row posts an empty openid, for which the login route
 * finds nobody and creates a new person.
 */
export const loginPage = (people: Person[]) =>
  page(
    '授权登录',
    html`<form action="login">
      ${app}
      <h2>申请使用你的昵称和头像</h2>
      <div class="card">
        ${people.map((one, i) => person(one, i === 0))}
        ${person({ openid: '', nick_name: '新用户', avatar_url: noPicture }, false)}
      </div>
      ${buttons('允许', '拒绝')}
    </form>`,
  )

/**
 * Only the display is masked, 13900001234 showing as 139****1234; the hidden field posts the full
 * number, for which the operator issues the code.
 */
export const phonePage = (phone: string) =>
  page(
    '手机号授权',
    html`<form action="phone">
      ${app}
      <h2>申请获取并验证你的手机号</h2>
      <div class="card">
        <p class="phone">${phone.replace(/^(\d{3})\d{4}/, '$1****')}</p>
        <input type="hidden" name="phone" value="${phone}" />
      </div>
      ${buttons('允许', '不允许')}
    </form>`,
  )

/**
 * The form has no action, so sending makes no request and the chosen person stays on this page.
 * The defaults keep a missing query parameter from printing as undefined.
 */
export const sharePage = (
  { title = '', image = '', path = '' }: Record<string, string>,
  people: Person[],
) =>
  page(
    '发送给朋友',
    html`<form>
      <div class="card">${people.map((one, i) => person(one, i === 0))}</div>
      <div class="card share">
        <small>Tovira</small>
        <h3>${title}</h3>
        ${image && html`<img src="${picture(image)}" alt="" />`}
        <small>${path}</small>
      </div>
      ${buttons('发送', '取消')}
    </form>`,
  )

/**
 * payInfo travels through the form unchanged and is parsed again by the /pay route, while the
 * amount shown comes from the bill: 36.5 appears as 36.50. The value of by also becomes the body's
 * class.
 */
export const payPage = ({ title, zone, amount }: Bill, payInfo: string, by: string) =>
  page(
    by === 'alipay' ? '支付宝付款' : '微信支付',
    html`<form action="pay">
      <p class="amount"><small>¥</small>${amount.toFixed(2)}</p>
      <dl class="card">
        <dt>付款内容</dt>
        <dd>${title}</dd>
        <dt>收款方</dt>
        <dd>${zone}</dd>
      </dl>
      <input type="hidden" name="payInfo" value="${payInfo}" />
      <input type="hidden" name="by" value="${by}" />
      ${buttons(by === 'alipay' ? '确认付款' : '立即支付', '取消')}
    </form>`,
    by,
  )

/**
 * There is no submit button, so leaving this page answers with ok false.
 */
export const noticePage = (title: string, text: string, small = '') =>
  page(
    'Tovira',
    html`<form>
      ${app}
      <h2>${title}</h2>
      <p class="card notice">${text}<small>${small}</small></p>
      <p class="buttons"><button type="button" data-cancel>返回</button></p>
    </form>`,
  )

/**
 * page.js finds this form by the id say and adds lines to #chat instead of posting. The greeting
 * counts when it picks a reply: after the first question the list has two entries, and 2 / 2 - 1
 * selects reply 0.
 */
export const serviceChatPage = (title: string) =>
  page(
    title,
    html`<ol id="chat">
        <li>您好，我是客服小澜，请问有什么可以帮您？</li>
      </ol>
      <form id="say">
        <input name="text" placeholder="请输入您的问题" autocomplete="off" required />
        <button type="submit">发送</button>
      </form>`,
    'chat',
  )

export const livePage = (shop: string, image: string) =>
  page(
    shop,
    html`<div class="stage">
      <span class="on-air">直播中</span>
      <img src="${picture(image)}@!large" alt="" />
      <p>欢迎来到${shop}的直播间，今晚招牌都有直播价！</p>
    </div>`,
    'live',
  )
