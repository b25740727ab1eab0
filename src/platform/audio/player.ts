import { onScopeDispose, ref } from 'vue'

/** The app plays one clip at a time, whichever screen asked for it. */
const player = new Audio()

let ended = () => {}
player.onended = player.onerror = () => ended()

/** Plays clips for one screen, until it closes. */
export function usePlayer() {
  /** The address of the screen's clip that plays now. */
  const playing = ref('')

  function play(url: string) {
    ended()
    ended = () => (playing.value = '')
    playing.value = url
    player.src = url
    // Fails where another clip takes its place; a clip that can't be played is an error of the player.
    player.play().catch(() => {})
  }

  onScopeDispose(() => playing.value && player.pause())

  return { playing, play }
}
