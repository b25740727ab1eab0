// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { articleParts } from './article-parts'

const film = 'https://a.cn/film.mp4'
const text = (content: string) => ({ kind: 'text', content })
const picture = (content: string) => ({ kind: 'picture', content })
const video = (content = film) => ({ kind: 'video', content })

it.each([
  ['lines', '第一行\n\r\n第二行', [text('第一行'), text('第二行')]],
  [
    'tags that an article may have',
    '<div class="x"><P\nstyle="color: red">甲<br></P><p>乙<strong>丙</strong></p></div>',
    [text('<P style="color: red">甲</P><p>乙丙</p>')],
  ],
  [
    'what a word processor hides',
    '<style>\n<!--\np {}\n-->\n</style><!--[if mso]><xml>\n<w:Zoom>0</w:Zoom>\n</xml><![endif]-->甲',
    [text('甲')],
  ],
  [
    'pictures',
    '<p>看<img alt="x" src="http://a.cn/1.jpg?a=1&amp;b=2"></p><p><img\nsrc="https://a.cn/2.png"/></p>',
    [text('<p>看'), picture('http://a.cn/1.jpg?a=1&b=2'), picture('https://a.cn/2.png')],
  ],
  [
    'pictures for the text renderer',
    '<IMG src="http://a.cn/1.jpg"><img src="data:x">',
    [text('<IMG src="http://a.cn/1.jpg">'), text('<img src="data:x">')],
  ],
  [
    'videos between texts',
    `<p>先看<a href="${film}"> <b>${film}</b></a>再做</p><p>或者<a href="${film}">\n演示</a></p>`,
    [text('<p>先看'), video(), text('再做</p><p>或者'), video(), text('演示</a></p>')],
  ],
  [
    'videos with a caption, a shortened address or a tag of their own',
    `<a data-href="" href='${film}?a=1&amp;b=2'>演示</a><a href="${film}">https://a.cn/fi…</a><video src="${film}">`,
    [video(film + '?a=1&b=2'), video(), video()],
  ],
  [
    'a video without an address',
    '<a href="film.mp4">演示</a>',
    [text('<a href="film.mp4">演示</a>')],
  ],
  [
    'no link to a page',
    '<p>见<a href="https://a.cn">怎样播放 .mp4</a>或<a href="https://www.rm.cn/">报价</a>。</p>',
    [
      text(
        '<p>见<a href="https://a.cn">怎样播放 .mp4</a>或<a href="https://www.rm.cn/">报价</a>。</p>',
      ),
    ],
  ],
  ['a video’s address that is no link', film, [text(film)]],
  ['nothing', '\n<p></p>\n', []],
])('cuts out %s', (_, html, parts) => {
  expect(articleParts(html)).toEqual(parts)
})
