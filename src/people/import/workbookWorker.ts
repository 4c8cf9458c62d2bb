/// <reference lib="webworker" />
import type { SheetRow } from './sheetCells.ts'
import { readWorkbookCells, type WorkbookRequest } from './workbookCells.ts'

/** The worker sends "ready" once the reader is loaded, then one response per request. */
export type WorkbookMessage = 'ready' | { rows: SheetRow[] | null } | { failure: string }

declare const self: DedicatedWorkerGlobalScope

const answer = (message: WorkbookMessage) => self.postMessage(message)

self.onmessage = ({ data }: MessageEvent<WorkbookRequest>) => {
  try {
    answer({ rows: readWorkbookCells(data) })
  } catch (error) {
    answer({ failure: String(error) })
  }
}

answer('ready')
