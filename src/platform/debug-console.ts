/**
 * A console on the phone's own screen: what the app logs from now on, the newest last. It lets support
 * see why an app does not get past its loading picture.
 */
const kinds = ['log', 'warn', 'error'] as const

let close: (() => void) | undefined

const asText = (value: unknown) => {
  if (value instanceof Error) return value.stack ?? String(value)
  return typeof value === 'object' ? JSON.stringify(value) : String(value)
}

export function openConsole() {
  if (close) return
  const box = document.createElement('pre')
  box.style.cssText = `position: fixed; z-index: 2000; inset: 50% 0 0; margin: 0; padding: 8px; overflow: auto;
    pointer-events: none; font-size: 11px; white-space: pre-wrap; color: #9f9; background: rgb(0 0 0 / 80%)`
  document.body.append(box)

  const write = (...values: unknown[]) => {
    box.append(values.map(asText).join(' ') + '\n')
    box.scrollTop = box.scrollHeight
  }
  const before = { ...console }
  for (const kind of kinds) {
    console[kind] = (...values: unknown[]) => {
      before[kind](...values)
      write(...values)
    }
  }
  write(location.href, navigator.userAgent)

  close = () => {
    box.remove()
    Object.assign(console, before)
    close = undefined
  }
}

export const closeConsole = () => close?.()
