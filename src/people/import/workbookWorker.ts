/// <reference lib="webworker" />
import { readWorkbookCells, type WorkbookRequest } from './workbookCells.ts'

/** "ready" once the reader is loaded; then one answer to each request. */
export type WorkbookMessage = 'ready' | { cells: string[][] | null } | { failure: string }

declare const self: DedicatedWorkerGlobalScope

const answer = (message: WorkbookMessage) => self.postMessage(message)

self.onmessage = ({ data }: MessageEvent<WorkbookRequest>) => {
  try {
    answer({ cells: readWorkbookCells(data) })
  } catch (error) {
    answer({ failure: String(error) })
  }
}

answer('ready')
