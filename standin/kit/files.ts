import type { Api } from './api.ts'
import { notFound } from './refusal.ts'

/** A stored file. The id is its path. */
export interface StoredFile {
  id: string
  type: string
  /** The bytes of the file, or a function that generates its text when the file is opened. */
  content: Uint8Array<ArrayBuffer> | (() => string)
  /** If set, browsers save the file under this name instead of showing it. */
  downloadName?: string
}

/**
 * Serves signed URLs. Images and new tabs send no authorization header, so a ticket in the URL gives access to the
 * file.
 */
export function files(api: Api) {
  api.open.get('/files/:ticket', async (call) => {
    const file = call.world.files.get(await call.sessions.fileOf(call.word('ticket')))
    if (!file) throw notFound('This file')
    const headers = new Headers({ 'content-type': file.type, 'x-content-type-options': 'nosniff' })
    if (file.downloadName)
      headers.set('content-disposition', `attachment; filename*=UTF-8''${encodeURIComponent(file.downloadName)}`)
    return new Response(typeof file.content === 'function' ? file.content() : file.content, { headers })
  })
}
