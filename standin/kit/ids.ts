/** Names this world; ids of another one would differ. */
const NAMESPACE = [0x1f, 0x0d, 0x77, 0x5a, 0x52, 0x6c, 0x4e, 0x1b, 0x9a, 0x41, 0x26, 0x07, 0x61, 0x73, 0x68, 0x61]

const block = new Uint8Array(64 * 4)
const view = new DataView(block.buffer)
const words = new Uint32Array(80)
const rotate = (value: number, by: number) => (value << by) | (value >>> (32 - by))

/** Web Crypto hashes only asynchronously, and first data needs some ten thousand ids at once. */
function sha1(length: number): number[] {
  const end = ((length + 8) >> 6) * 64 + 64
  block.fill(0, length, end)
  block[length] = 0x80
  view.setUint32(end - 4, length * 8)
  let [h0, h1, h2, h3, h4] = [0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476, 0xc3d2e1f0]
  for (let offset = 0; offset < end; offset += 64) {
    for (let i = 0; i < 16; i++) words[i] = view.getUint32(offset + i * 4)
    for (let i = 16; i < 80; i++) words[i] = rotate(words[i - 3]! ^ words[i - 8]! ^ words[i - 14]! ^ words[i - 16]!, 1)
    let [a, b, c, d, e] = [h0, h1, h2, h3, h4]
    for (let i = 0; i < 80; i++) {
      const [mix, constant] =
        i < 20
          ? [(b & c) | (~b & d), 0x5a827999]
          : i < 40
            ? [b ^ c ^ d, 0x6ed9eba1]
            : i < 60
              ? [(b & c) | (b & d) | (c & d), 0x8f1bbcdc]
              : [b ^ c ^ d, 0xca62c1d6]
      const next = (rotate(a, 5) + mix + e + constant + words[i]!) | 0
      e = d
      d = c
      c = rotate(b, 30)
      b = a
      a = next
    }
    h0 = (h0 + a) | 0
    h1 = (h1 + b) | 0
    h2 = (h2 + c) | 0
    h3 = (h3 + d) | 0
    h4 = (h4 + e) | 0
  }
  return [h0, h1, h2, h3]
}

/** The version 5 UUID of a stable name such as "neemgrove/student/0412": the same in every start. */
export function idFor(name: string): string {
  block.set(NAMESPACE)
  const { written } = new TextEncoder().encodeInto(name, block.subarray(16, block.length - 9))
  const [a, b, c, d] = sha1(16 + written) as [number, number, number, number]
  const part = (value: number) => (value >>> 0).toString(16).padStart(8, '0')
  const [second, third] = [part((b & 0xffff0fff) | 0x5000), part((c & 0x3fffffff) | 0x80000000)]
  return `${part(a)}-${second.slice(0, 4)}-${second.slice(4)}-${third.slice(0, 4)}-${third.slice(4)}${part(d)}`
}

export const newId = () => crypto.randomUUID()
