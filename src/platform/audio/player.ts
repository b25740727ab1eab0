import { onScopeDispose, ref } from 'vue'

/** The app plays one clip at a time, whichever screen asked for it. */
const player = new Audio()

let ended = () => {}
player.onended = player.onerror = () => ended()

/** Plays clips for one screen, until it closes. */
export function usePlayer() {
  /** The URL of the clip that this screen is playing, or an empty string. */
  const playing = ref('')

  function play(url: string) {
    ended()
    ended = () => (playing.value = '')
    playing.value = url
    player.src = url
    // `play` rejects when another clip interrupts it. Real playback errors reach `onerror`.
    player.play().catch(() => {})
  }

  onScopeDispose(() => playing.value && player.pause())

  return { playing, play }
}
