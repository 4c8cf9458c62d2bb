import { zipSync } from 'fflate'
import { expect, test } from 'vitest'
import { crc32, readZipEntries, writeStoredZip, type ZipEntryMap } from './zip.ts'

const bytes = (text: string) => new TextEncoder().encode(text)
const texts = (entries: ZipEntryMap) => [...entries].map(([path, data]) => [path, new TextDecoder().decode(data)])

test('reads an archive compressed by another program, even with a long comment', async () => {
  const archive = zipSync({
    'ppt/slides/slide1.xml': bytes('<p>'.repeat(500)),
    'a.txt': [bytes('plain'), { level: 0 }],
  })
  const withComment = new Uint8Array(archive.length + 60_000)
  withComment.set(archive)
  expect(texts(await readZipEntries(withComment))).toEqual([
    ['ppt/slides/slide1.xml', '<p>'.repeat(500)],
    ['a.txt', 'plain'],
  ])
})

test('writes what it reads, with plain slashes and without folders', async () => {
  const archive = writeStoredZip(
    new Map([
      ['ppt\\media\\é.png', bytes('x')],
      ['ppt/', bytes('')],
      ['b', bytes('')],
    ]),
  )
  expect(texts(await readZipEntries(archive))).toEqual([
    ['ppt/media/é.png', 'x'],
    ['b', ''],
  ])
  expect(writeStoredZip(new Map([['ppt/', bytes('')]]))).toHaveLength(22)
})

test('the checksum is the standard CRC-32', () => {
  expect(crc32(bytes('abc')).toString(16)).toBe('352441c2')
})

test('rejects a file that is not an archive', async () => {
  await expect(readZipEntries(bytes('<html>a page in place of the file</html>'))).rejects.toThrow('Not a zip archive')
})
