/// <reference lib="webworker" />
import { readWorkbookCells, type WorkbookRequest } from './workbookCells.ts'

/** The worker sends "ready" once the reader is loaded, then one response per request. */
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
