import { ref } from 'vue'
import type { ApiReply } from '@/api/service'
import { pause, submitted } from '@/common/action'
import { useSeen } from '@/common/screen'
import { stayDuring } from '@/platform/stack/stack'

/** Sends an application, which its form then forgets. Once it is filed, the screen says so for a moment and then leaves. */
export function useFiling({ forget }: { forget: () => void }, leave: () => unknown) {
  const isFiled = ref(false)
  const seen = useSeen()

  async function file(send: () => Promise<ApiReply>) {
    // Whoever went back could open the form again and file the same twice.
    await stayDuring(() => submitted(send))
    forget()
    isFiled.value = true
    await pause(1000)
    await seen()
    leave()
  }
  return { isFiled, file }
}
