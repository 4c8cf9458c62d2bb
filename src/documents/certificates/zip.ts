/** Slide files are zip archives: paths with their bytes, in the order of the archive. */
export type ZipEntryMap = Map<string, Uint8Array<ArrayBuffer>>

const LOCAL_HEADER = 0x04034b50
const DIRECTORY_HEADER = 0x02014b50
const END_RECORD = 0x06054b50
const LOCAL_SIZE = 30
const DIRECTORY_SIZE = 46
const END_SIZE = 22
const LONGEST_COMMENT = 0xffff
const STORED = 0
const DEFLATED = 8

const viewOf = (bytes: Uint8Array) => new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength)

/** Returns the path with slashes as separators, because some programs write backslashes. */
const pathOf = (name: string) => name.replaceAll('\\', '/')
/** Whether the path is a file, which has an entry. Paths of folders end with a slash. */
const isFile = (path: string) => path !== '' && !path.endsWith('/')

function findEndOfCentralDirectory(archive: Uint8Array): number {
  const view = viewOf(archive)
  const last = archive.length - END_SIZE
  for (let offset = last; offset >= Math.max(0, last - LONGEST_COMMENT); offset--) {
    if (view.getUint32(offset, true) === END_RECORD) return offset
  }
  throw new Error('Not a zip archive')
}

export async function readZipEntries(archive: Uint8Array): Promise<ZipEntryMap> {
  const view = viewOf(archive)
  const short = (offset: number) => view.getUint16(offset, true)
  const long = (offset: number) => view.getUint32(offset, true)
  const entries: ZipEntryMap = new Map()
  const end = findEndOfCentralDirectory(archive)
  let header = long(end + 16)
  for (let left = short(end + 10); left > 0; left--) {
    if (long(header) !== DIRECTORY_HEADER) throw new Error('Invalid zip central directory')
    const [method, size, nameLength, local] = [
      short(header + 10),
      long(header + 20),
      short(header + 28),
      long(header + 42),
    ]
    const nameStart = header + DIRECTORY_SIZE
    const path = pathOf(new TextDecoder().decode(archive.subarray(nameStart, nameStart + nameLength)))
    header = nameStart + nameLength + short(header + 30) + short(header + 32)
    if (!isFile(path) || (method !== STORED && method !== DEFLATED)) continue
    // The central directory has the file's size, but only the local header tells where the file's data begins.
    const start = local + LOCAL_SIZE + short(local + 26) + short(local + 28)
    const data = archive.slice(start, start + size)
    entries.set(path, method === STORED ? data : await inflateRawDeflate(data))
  }
  return entries
}

async function inflateRawDeflate(bytes: Uint8Array<ArrayBuffer>): Promise<Uint8Array<ArrayBuffer>> {
  if (typeof DecompressionStream === 'undefined') throw new Error('This browser cannot read PPTX files')
  const source = new ReadableStream<Uint8Array<ArrayBuffer>>({
    start(controller) {
      controller.enqueue(bytes)
      controller.close()
    },
  })
  const inflated = source.pipeThrough(new DecompressionStream('deflate-raw'))
  return new Uint8Array(await new Response(inflated).arrayBuffer())
}

const CRC_TABLE = Uint32Array.from({ length: 256 }, (_, byte) => {
  let value = byte
  for (let bit = 0; bit < 8; bit++) value = value & 1 ? (value >>> 1) ^ 0xedb88320 : value >>> 1
  return value
})

export function crc32(bytes: Uint8Array): number {
  let crc = 0xffffffff
  for (const byte of bytes) crc = CRC_TABLE[(crc ^ byte) & 0xff]! ^ (crc >>> 8)
  return (crc ^ 0xffffffff) >>> 0
}

/** Limits of a zip archive without the zip64 extension. */
const LARGEST = 0xffffffff
const MOST = 0xffff

/** Writes a zip archive without compression, because slide files hold pictures, which hardly get smaller. */
export function writeStoredZip(entries: ZipEntryMap): Uint8Array<ArrayBuffer> {
  const files = [...entries].flatMap(([name, data]) => {
    const path = pathOf(name)
    return isFile(path) ? [{ name: new TextEncoder().encode(path), data, crc: crc32(data) }] : []
  })
  const localsSize = files.reduce((sum, { name, data }) => sum + LOCAL_SIZE + name.length + data.length, 0)
  const directorySize = files.reduce((sum, { name }) => sum + DIRECTORY_SIZE + name.length, 0)
  const size = localsSize + directorySize + END_SIZE
  if (size > LARGEST || files.length > MOST) throw new Error('Too much for one zip archive')

  const archive = new Uint8Array(size)
  const view = viewOf(archive)
  /** Writes the fields shared by both headers. Optional ones, such as times, stay zero. */
  const writeFileFacts = (offset: number, { name, data, crc }: (typeof files)[number]) => {
    view.setUint32(offset + 14, crc, true)
    view.setUint32(offset + 18, data.length, true)
    view.setUint32(offset + 22, data.length, true)
    view.setUint16(offset + 26, name.length, true)
  }
  let local = 0
  let header = localsSize
  for (const file of files) {
    const { name, data } = file
    view.setUint32(local, LOCAL_HEADER, true)
    view.setUint16(local + 4, 20, true)
    writeFileFacts(local, file)
    archive.set(name, local + LOCAL_SIZE)
    archive.set(data, local + LOCAL_SIZE + name.length)

    // The central directory has the same fields two bytes later, after an extra version field.
    writeFileFacts(header + 2, file)
    view.setUint32(header, DIRECTORY_HEADER, true)
    view.setUint16(header + 4, 20, true)
    view.setUint16(header + 6, 20, true)
    view.setUint32(header + 42, local, true)
    archive.set(name, header + DIRECTORY_SIZE)

    local += LOCAL_SIZE + name.length + data.length
    header += DIRECTORY_SIZE + name.length
  }
  view.setUint32(header, END_RECORD, true)
  view.setUint16(header + 8, files.length, true)
  view.setUint16(header + 10, files.length, true)
  view.setUint32(header + 12, directorySize, true)
  view.setUint32(header + 16, localsSize, true)
  return archive
}
