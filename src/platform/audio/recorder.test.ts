// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { useRecorder } from './recorder'

// The mock passes the recorded bytes through unencoded, so a test can read 'sound' back from the
// clip.
vi.mock('./mp3', () => ({ toMp3: async (recorded: Blob) => new File([recorded], 'voice.mp3') }))

class FakeRecorder {
  static last: FakeRecorder
  state = 'inactive'
  ondataavailable = (_: { data: Blob }) => {}
  onstop = () => {}

  constructor() {
    FakeRecorder.last = this
  }
  start() {
    this.state = 'recording'
  }
  /**
   * Hands over the data before `onstop`, as a real MediaRecorder does. The recorder builds its
   * clip once `onstop` has fired, so the other order could lose the sound.
   */
  stop() {
    this.state = 'inactive'
    this.ondataavailable({ data: new Blob(['sound']) })
    this.onstop()
  }
}

const track = { stop: vi.fn() }
const openMicrophone = vi.fn(async () => ({ getTracks: () => [track] }))

beforeEach(() => {
  vi.clearAllMocks()
  vi.stubGlobal('MediaRecorder', FakeRecorder)
  Object.assign(navigator, { mediaDevices: { getUserMedia: openMicrophone } })
})
afterEach(() => vi.unstubAllGlobals())

const scope = effectScope()
/**
 * The tests share this scope and recorder, so the one that stops the scope has to come last.
 */
const { start, stop } = scope.run(useRecorder)!

it('gives the clip also when a phone call has ended the recording', async () => {
  start()
  // The microphone opens asynchronously, so the recorder doesn't exist yet when `start` returns.
  await vi.waitFor(() => expect(FakeRecorder.last.state).toBe('recording'))
  FakeRecorder.last.stop()
  expect(await (await stop())?.text()).toBe('sound')
  expect(track.stop).toHaveBeenCalledTimes(1)
})

it('gives nothing without a microphone', async () => {
  openMicrophone.mockRejectedValueOnce(new DOMException('', 'NotAllowedError'))
  start()
  expect(await stop()).toBeUndefined()
})

it('lets go of the microphone when the screen closes, even one that opens only then', async () => {
  start()
  // The microphone is still opening here, so the clean-up must wait for it before it can stop the
  // track.
  scope.stop()
  await vi.waitFor(() => expect(track.stop).toHaveBeenCalledTimes(1))
})
