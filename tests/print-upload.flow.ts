/*
 * Drives the print form and its upload screen in a browser: PDFs go into the embedded frame, and
 * the form's price request tells which file it took over. The first test also sends a message from
 * a second frame and moves the upload frame to another origin, and neither may change the form's
 * file. Both tests assign the shared `app` before the helpers use it.
 */
import { expect, it } from 'vitest'
import { openApp, openScreen, type App } from './app'

const screen = '/pagesCommon/upload-file-webview'
let app: App

const frame = () => app.page.frameLocator('iframe')
async function upload(name: string) {
  const file = { name, mimeType: 'application/pdf', buffer: Buffer.from('pages of ' + name) }
  await frame().locator('input').setInputFiles(file)
  await frame().getByText(`已上传 ${name}`).waitFor()
}

const sentFile = async () => (await app.asked('/run/calculate_price')).at(-1)?.['print[url]']

it('gives the form what the shown page has uploaded, and nothing from another page', async () => {
  app = await openScreen('/pages/rider/form?id=51', { signedIn: true })
  await app.sees('打印份数')
  await app.go(screen)
  await upload('论文.pdf')
  await upload('简历.pdf')
  // Each uploaded file holds its own name as text, so fetching it by the address in the latest
  // price request shows which upload won.
  const printed = async () => (await fetch(`${app.url}/oss${await sentFile()}`)).text()
  await expect.poll(printed).toBe('pages of 简历.pdf')

  const record = [{ fileName: '别人的.pdf', serverPath: '/uploads/x.pdf' }]
  await app.page.evaluate(async record => {
    const other = document.body.appendChild(document.createElement('iframe'))
    // Listening starts before the frame gets its content; otherwise its message could pass unheard
    // and the wait would hang.
    const heard = new Promise(resolve => addEventListener('message', resolve, { once: true }))
    other.srcdoc = `<script>parent.postMessage(${JSON.stringify(record)}, '*')</script>`
    await heard
    other.remove()
  }, record)
  // The customer may follow a link in the frame to another site.
  const hasLeft = app.page.waitForEvent('framenavigated')
  await app.top('iframe').evaluate((frame: HTMLIFrameElement) => {
    // To the browser this is another origin than `localhost`, though it leads to the same machine.
    frame.src = frame.src.replace('localhost', '127.0.0.1')
  })
  await hasLeft
  await upload('假的.pdf')
  await app.top('header [aria-label=返回]').click()
  await app.sees('简历.pdf')
})

it('is closed to a test build', async () => {
  const stored = { debugInfo: { IS_BETA: 1 } }
  app = await openApp(`/#${screen}?is_debug=1`, { signedIn: true, stored })
  await app.sees('测试环境不支持')
  expect(await app.top('iframe').count()).toBe(0)
})
