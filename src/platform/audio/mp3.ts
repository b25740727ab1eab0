import { Mp3Encoder } from '@breezystack/lamejs'

const sampleRate = 16_000
const kilobits = 32

/** Each phone records in its own format, but all of them can play mp3. */
export async function toMp3(recorded: Blob) {
  const context = new OfflineAudioContext(1, 1, sampleRate)
  const sound = await context.decodeAudioData(await recorded.arrayBuffer())
  // Loud samples exceed 1 and would overflow 16 bits, which sounds like a crack.
  const samples = Int16Array.from(
    sound.getChannelData(0),
    sample => Math.max(-1, Math.min(1, sample)) * 0x7fff,
  )
  const encoder = new Mp3Encoder(1, sampleRate, kilobits)
  const parts = [encoder.encodeBuffer(samples), encoder.flush()] as BlobPart[]
  return new File(parts, 'voice.mp3', { type: 'audio/mpeg' })
}
