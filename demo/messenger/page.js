/** Answers go only to the app: either this server's own origin or that of a phone's shell. */
const asked = new URLSearchParams(location.search).get('origin') ?? ''
const shell = /^(https?|capacitor|ionic):\/\/(localhost|127\.0\.0\.1)(:\d+)?$/
const appOrigin = shell.test(asked) ? asked : location.origin

/**
 * In an iframe the answer is posted to the app. A page opened from a QR code shows the result
 * itself.
 */
function tell(answer) {
  if (asked && window.parent !== window) return window.parent.postMessage(answer, appOrigin)
  const end = document.querySelector('#end')
  end.querySelector('h2').textContent = answer.msg || (answer.ok ? '已完成' : '已取消')
  end.classList.toggle('failed', !answer.ok)
  end.hidden = false
}

// The document listens before it has its first button: an early tap or key would send the form by itself.
document.addEventListener('click', ({ target }) => {
  if (target.closest('[data-cancel]')) tell({ source: 'messenger', ok: false })
})
document.addEventListener('submit', event => {
  event.preventDefault()
  const form = event.target
  return form.id === 'say' ? say(form) : send(form)
})

async function send(form) {
  const button = form.querySelector('[type=submit]')
  if (!form.hasAttribute('action')) return tell({ source: 'messenger', ok: true })
  button.disabled = true
  try {
    const reply = await fetch(form.action, { method: 'POST', body: new FormData(form) })
    tell(await reply.json())
  } catch {
    tell({ source: 'messenger', ok: false, msg: '网络异常，请重试' })
  }
  button.disabled = false
}

const replies = [
  '好的，我帮您看一下，请稍等。',
  '已经为您记录，骑手和商家都会收到提醒。',
  '如果是订单问题，请在订单详情里点“申请退款”，我们会优先处理。',
]

function say(form) {
  const chat = document.querySelector('#chat')
  const add = (text, side) => {
    const line = document.createElement('li')
    line.textContent = text
    line.className = side
    chat.append(line)
    line.scrollIntoView({ block: 'end' })
  }
  add(new FormData(form).get('text'), 'own')
  form.reset()
  setTimeout(() => add(replies[(chat.children.length / 2 - 1) % replies.length], ''), 700)
}
