/*
 * Provides the content of the print upload page, with its own styles and script. Choosing a file
 * posts it to the page's own address; the returned record goes to the parent window as a list of
 * one, and a refusal is shown below the button.
 */
import { html, raw } from 'hono/html'

/**
 * The file input is hidden because its label opens the file dialog. The script disables the input
 * during an upload, which also dims the label.
 */
const style = `
  .card { text-align: center }
  label { display: grid; gap: 4px; padding: 36px 12px; border: 1px dashed #f3a566; border-radius: 10px; background: #fff7f0 }
  label:has(:disabled) { opacity: 0.5 }
  label small { color: #999 }
  label svg { margin: auto; width: 52px; fill: none; stroke: #f37a1f; stroke-width: 1.6; stroke-linecap: round; stroke-linejoin: round }
  input { display: none }
  output { min-height: 1.6em; overflow-wrap: anywhere }
  output.sent { color: #2a9a3b }`

/** The app tells in the fragment who uploads, and takes the file's record from a message. */
const script = `
  const [, query = ''] = location.hash.split('?')
  const token = new URLSearchParams(query).get('token') ?? ''
  const input = document.querySelector('input')
  const state = document.querySelector('output')
  input.onchange = async () => {
    const [file] = input.files
    if (!file) return
    state.className = ''
    state.textContent = '正在上传 ' + file.name
    input.disabled = true
    const body = new FormData()
    body.append('token', token)
    body.append('file', file)
    const { data, msg } = await fetch(location.pathname, { method: 'POST', body })
      .then(reply => reply.json())
      .catch(() => ({ msg: '上传失败，请重试' }))
    if (data) parent.postMessage([data], '*')
    state.className = data ? 'sent' : ''
    state.textContent = data ? '已上传 ' + data.fileName + '，返回订单即可打印' : msg
    input.value = ''
    input.disabled = false
  }`

/**
 * raw keeps the quotes in the script from being escaped, which would break it. The script stands
 * last because it looks up the input and the output as soon as it runs.
 */
export const printUpload = html`
  <style>
    ${raw(style)}
  </style>
  <p>跑腿小哥会打印好送到您手上。</p>
  <div class="card">
    <label>
      <svg viewBox="0 0 24 24"><path d="M12 16V5M7.5 9.5 12 5l4.5 4.5M5 15v4h14v-4" /></svg>
      选择文件
      <small>图片、PDF、Word、PPT、Excel 或 TXT</small>
      <input type="file" />
    </label>
    <output></output>
  </div>
  <script>
    ${raw(script)}
  </script>
`
