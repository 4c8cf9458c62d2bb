/** The namespace from which the stand-in's UUIDs are derived. */
const NAMESPACE = [0x1f, 0x0d, 0x77, 0x5a, 0x52, 0x6c, 0x4e, 0x1b, 0x9a, 0x41, 0x26, 0x07, 0x61, 0x73, 0x68, 0x61]

const message = new Uint8Array(256)
const view = new DataView(message.buffer)
const words = new Int32Array(80)
const digest = new Int32Array(5)
const HEX = Array.from({ length: 256 }, (_, byte) => byte.toString(16).padStart(2, '0'))

/**
 * Writes the SHA-1 of the first `length` bytes of `message` into `digest`. Web Crypto is only asynchronous, and the
 * initial data needs some ten thousand ids at once. For speed, the loops create no objects.
 */
function hash(length: number) {
  const end = ((length + 8) >> 6) * 64 + 64
  message.fill(0, length, end)
  message[length] = 0x80
  view.setUint32(end - 4, length * 8)
  digest.set([0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476, 0xc3d2e1f0])
  for (let offset = 0; offset < end; offset += 64) {
    for (let i = 0; i < 80; i++) {
      if (i < 16) words[i] = view.getInt32(offset + i * 4)
      else {
        const mixed = words[i - 3]! ^ words[i - 8]! ^ words[i - 14]! ^ words[i - 16]!
        words[i] = (mixed << 1) | (mixed >>> 31)
      }
    }
    let a = digest[0]!
    let b = digest[1]!
    let c = digest[2]!
    let d = digest[3]!
    let e = digest[4]!
    for (let i = 0; i < 80; i++) {
      let mix = b ^ c ^ d
      let constant = i < 40 ? 0x6ed9eba1 : 0xca62c1d6
      if (i < 20) {
        mix = (b & c) | (~b & d)
        constant = 0x5a827999
      } else if (i >= 40 && i < 60) {
        mix = (b & c) | (b & d) | (c & d)
        constant = 0x8f1bbcdc
      }
      const next = (((a << 5) | (a >>> 27)) + mix + e + constant + words[i]!) | 0
      e = d
      d = c
      c = (b << 30) | (b >>> 2)
      b = a
      a = next
    }
    digest[0]! += a
    digest[1]! += b
    digest[2]! += c
    digest[3]! += d
    digest[4]! += e
  }
}

const encoder = new TextEncoder()

/** The version 5 UUID of a stable name such as "neemgrove/student/0412": the same at every start. */
export function idFor(name: string): string {
  message.set(NAMESPACE)
  // Leave nine bytes for the padding of SHA-1.
  const { written } = encoder.encodeInto(name, message.subarray(16, message.length - 9))
  hash(16 + written)
  let id = ''
  for (let i = 0; i < 16; i++) {
    let byte = (digest[i >> 2]! >>> (24 - (i & 3) * 8)) & 255
    if (i === 6) byte = (byte & 0x0f) | 0x50
    if (i === 8) byte = (byte & 0x3f) | 0x80
    id += i === 4 || i === 6 || i === 8 || i === 10 ? `-${HEX[byte]}` : HEX[byte]
  }
  return id
}

export const newId = () => crypto.randomUUID()
