import { onScopeDispose } from 'vue'

const openMicrophone = async () => navigator.mediaDevices.getUserMedia({ audio: true })

const closeMicrophone = (microphone: MediaStream) =>
  microphone.getTracks().forEach(track => track.stop())

/** Asks the customer for the microphone, where they haven't answered yet. */
export async function mayRecord() {
  try {
    closeMicrophone(await openMicrophone())
    return true
  } catch {
    return false
  }
}

/** Gives the function that ends the recording. */
async function record() {
  const microphone = await openMicrophone()
  const recorder = new MediaRecorder(microphone)
  const parts: Blob[] = []
  recorder.ondataavailable = ({ data }) => parts.push(data)
  // A phone call ends a recording too, before anybody asks for it.
  const ended = new Promise(resolve => (recorder.onstop = resolve))
  recorder.start()
  return async () => {
    if (recorder.state !== 'inactive') recorder.stop()
    await ended
    closeMicrophone(microphone)
    return new Blob(parts)
  }
}

/** Records the voice for one screen. What still runs when the screen closes is dropped. */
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

  /** The clip as mp3; nothing where there was no microphone or no sound. */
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
