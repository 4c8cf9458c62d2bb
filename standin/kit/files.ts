import type { Api } from './api.ts'
import { notFound } from './refusal.ts'

/** A stored file. The id is its path. */
export interface StoredFile {
  id: string
  type: string
  /** Drawn files are made when somebody opens them. */
  content: Uint8Array<ArrayBuffer> | (() => string)
  /** Set for files that are to be saved, not shown. */
  downloadName?: string
}

/** Signed addresses open in an image or a new tab: the ticket in them is the right to the file. */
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
