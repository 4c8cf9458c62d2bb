import { formatMegabytes } from '../../core/files/fileSize.ts'
import { formatNumber } from '../../core/format/numbers.ts'
import { csvRows } from './csv.ts'
import type { ReadSheet, WorkbookRequest } from './workbookCells.ts'
import type { WorkbookMessage } from './workbookWorker.ts'

const MAX_BYTES = 10 * 1024 * 1024
const MAX_ROWS = 20_000
/** The longest time that reading a workbook may take. A slow phone needs two seconds for 5,000 rows. */
const TIME_LIMIT_MS = 5000

const USE_TEMPLATE = 'Copy its rows into the institute template and try again.'

const SAVE_AGAIN =
  'Open it in your spreadsheet program, save it as an Excel workbook (.xlsx) without a password, then choose that file.'

/** An error whose message is shown to the user. */
class RefusedFile extends Error {}

export type ImportFileRows = ReadSheet | { refusal: string }

/** Reads the filled rows of a spreadsheet, or returns why it can't. Aborting `signal` stops the reading. */
export async function readImportFile(file: File, sheetName: string, signal: AbortSignal): Promise<ImportFileRows> {
  try {
    return await readSheet(file, sheetName, signal)
  } catch (error) {
    return {
      refusal: error instanceof RefusedFile ? error.message : `The selected file could not be read. ${SAVE_AGAIN}`,
    }
  }
}

async function readSheet(file: File, sheetName: string, signal: AbortSignal): Promise<ReadSheet> {
  const ending = file.name.split('.').at(-1)?.toLowerCase() ?? ''
  if (!['xlsx', 'xls', 'csv'].includes(ending)) {
    throw new RefusedFile('Use the downloadable Excel template (.xlsx), or upload a CSV file.')
  }
  if (file.size > MAX_BYTES) {
    throw new RefusedFile(`This file is larger than ${formatMegabytes(MAX_BYTES)}. ${USE_TEMPLATE}`)
  }
  const bytes = new Uint8Array(await file.arrayBuffer())
  const sheet =
    ending === 'csv'
      ? { rows: csvRows(decodeText(bytes)), notes: [] }
      : await readWorkbook({ bytes, sheetName, maxRows: MAX_ROWS + 1 }, signal)
  if (!sheet) throw new RefusedFile('The workbook has no readable worksheet.')
  if (sheet.rows.length > MAX_ROWS) {
    throw new RefusedFile(`This file has more than ${formatNumber(MAX_ROWS)} rows. Import it in parts.`)
  }
  return sheet
}

/**
 * Decodes a CSV file as UTF-16 if it begins with its mark, as UTF-8 or, if that fails, in the old Windows encoding,
 * which many spreadsheet programs use.
 */
function decodeText(bytes: Uint8Array): string {
  if (bytes[0] === 0xff && bytes[1] === 0xfe) return new TextDecoder('utf-16le').decode(bytes)
  if (bytes[0] === 0xfe && bytes[1] === 0xff) return new TextDecoder('utf-16be').decode(bytes)
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes)
  } catch {
    return new TextDecoder('windows-1252').decode(bytes)
  }
}

/** Reads the workbook in a worker, so that a malicious file cannot freeze the page. */
async function readWorkbook(request: WorkbookRequest, signal: AbortSignal): Promise<ReadSheet | null> {
  const worker = new Worker(new URL('./workbookWorker.ts', import.meta.url), { type: 'module' })
  let timer: ReturnType<typeof setTimeout> | undefined
  try {
    return await new Promise((resolve, reject) => {
      signal.addEventListener('abort', () => reject(new Error('No longer wanted')))
      worker.onerror = () => reject(new Error('The reader could not be loaded'))
      worker.onmessage = ({ data }: MessageEvent<WorkbookMessage>) => {
        if (data === 'ready') {
          worker.postMessage(request, [request.bytes.buffer])
          // Start the timer after the worker has loaded, so that a slow network does not count.
          timer = setTimeout(
            () => reject(new RefusedFile(`This file takes too long to read. ${USE_TEMPLATE}`)),
            TIME_LIMIT_MS,
          )
        } else if ('sheet' in data) resolve(data.sheet)
        else reject(new Error(data.failure))
      }
    })
  } finally {
    clearTimeout(timer)
    worker.terminate()
  }
}
