import { promisifyRequest } from 'idb-keyval'
import type { StoredDatabase } from '../../core/storage/stored.ts'

/** Pictures read so far, by the id that records on this device refer to. */
const known = new Map<string, Blob>()

async function openAssets() {
  const request = indexedDB.open('tavrin-admin-blob-assets' satisfies StoredDatabase, 1)
  request.onupgradeneeded = () => request.result.createObjectStore('assets', { keyPath: 'id' })
  return promisifyRequest(request)
}

export async function readBlobAsset(id: string): Promise<Blob | null> {
  try {
    const database = await openAssets()
    const reading = database.transaction('assets').objectStore('assets').get(id) as IDBRequest<
      { blob: Blob } | undefined
    >
    database.close()
    const record = await promisifyRequest(reading)
    if (record) known.set(id, record.blob)
  } catch {
    // Ignore the error, because a browser in private mode may not allow access to the database.
  }
  return known.get(id) ?? null
}
