/**
 * Computes CRC-32 a byte at a time, from a table built once on loading.
 */
const crcTable = Uint32Array.from({ length: 256 }, (_, entry) => {
  for (let bit = 0; bit < 8; bit++) entry = (entry >>> 1) ^ (entry & 1 ? 0xedb88320 : 0)
  return entry
})

/** The checksum of zip and PNG files. */
export function crc32(bytes: Iterable<number>) {
  let register = ~0
  for (const byte of bytes) register = (register >>> 8) ^ crcTable[(register ^ byte) & 255]
  // `~` gives a signed number, which `>>> 0` turns into the unsigned one.
  return ~register >>> 0
}
