/// <reference lib="webworker" />
import { type ReadSheet, readWorkbookCells, type WorkbookRequest } from './workbookCells.ts'

/** The worker sends "ready" once the reader is loaded, then one response per request. */
export type WorkbookMessage = 'ready' | { sheet: ReadSheet | null } | { failure: string }

declare const self: DedicatedWorkerGlobalScope

const answer = (message: WorkbookMessage) => self.postMessage(message)

self.onmessage = ({ data }: MessageEvent<WorkbookRequest>) => {
  try {
    answer({ sheet: readWorkbookCells(data) })
  } catch (error) {
    answer({ failure: String(error) })
  }
}

answer('ready')
