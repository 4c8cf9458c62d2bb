import { createHash } from 'node:crypto'
import { expect, test } from 'vitest'
import { idFor } from './ids.ts'

test('ids are version 5 UUIDs, whatever the length of the name', () => {
  const namespace = Buffer.from('1f0d775a526c4e1b9a41260761736861', 'hex')
  // At lengths around 40 and 104 bytes, the padding of SHA-1 begins to need another block.
  for (const length of [1, 30, 39, 40, 47, 48, 100, 110, 200]) {
    const name = 'é'.padEnd(length - 1, 'x')
    const hash = createHash('sha1').update(namespace).update(name).digest()
    hash[6] = (hash[6]! & 0x0f) | 0x50
    hash[8] = (hash[8]! & 0x3f) | 0x80
    expect(idFor(name).replaceAll('-', '')).toBe(hash.toString('hex', 0, 16))
  }
})
