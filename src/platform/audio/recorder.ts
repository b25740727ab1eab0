import { onScopeDispose } from 'vue'

const openMicrophone = async () => navigator.mediaDevices.getUserMedia({ audio: true })

const closeMicrophone = (microphone: MediaStream) =>
  microphone.getTracks().forEach(track => track.stop())

/**
 * Asks for the microphone, if the customer hasn't decided yet. False means that it was refused, not
 * that there is none.
 */
export async function mayRecord() {
  const name = 'microphone' as PermissionName
  const known = await navigator.permissions?.query({ name }).catch(() => undefined)
  // Opening the microphone would interrupt the customer's music.
  if (known?.state === 'granted') return true
  try {
    closeMicrophone(await openMicrophone())
    return true
  } catch (error) {
    return (error as Error).name !== 'NotAllowedError'
  }
}

/** Starts recording and returns the function that stops it. */
async function record() {
  const microphone = await openMicrophone()
  const recorder = new MediaRecorder(microphone)
  const parts: Blob[] = []
  recorder.ondataavailable = ({ data }) => parts.push(data)
  // An incoming phone call can stop the recorder before the app does.
  const ended = new Promise(resolve => (recorder.onstop = resolve))
  recorder.start()
  return async () => {
    if (recorder.state !== 'inactive') recorder.stop()
    await ended
    closeMicrophone(microphone)
    return new Blob(parts)
  }
}

/** Records voice for one screen. A recording still running when the screen closes is discarded. */
export function useRecorder() {
  let running: ReturnType<typeof record> | undefined

  async function end() {
    const recording = running
    running = undefined
    return (await recording)?.()
  }

  const drop = () => void end().catch(() => {})
  onScopeDispose(drop)

  function start() {
    drop()
    running = record()
    running.catch(error => console.warn('audio: no microphone', error))
  }

  /** Returns the clip as mp3, or undefined if there was no microphone or no sound. */
  async function stop() {
    try {
      const recorded = await end()
      const { toMp3 } = await import('./mp3')
      return recorded && (await toMp3(recorded))
    } catch {
      return undefined
    }
  }

  return { start, stop, drop }
}
