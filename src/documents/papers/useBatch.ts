import { useEffect, useRef, useState } from 'react'
import { isConflictError } from '../../core/api/error.ts'
import { newRepeatKey } from '../../core/api/repeatKey.ts'
import { sendEach } from '../../core/api/sendEach.ts'
import { unqueuedApiClient } from '../../core/api/unqueued.ts'
import { counted } from '../../core/format/counted.ts'
import type { StudentListItem } from '../../data/people/students.ts'
import { useToast } from '../../shell/toast/useToast.ts'
import { useWrite } from '../../shell/writes/useWrite.ts'
import {
  type Batch,
  type BatchItem,
  draftPaper,
  hasFailed,
  isPublished,
  publishPaper,
  runOneByOne,
  withItem,
} from './batch.ts'
import { deleteGeneratedDocument } from './paperWrites.ts'

const NOT_DRAFTED = 'Failed to generate draft'

/**
 * Creates and publishes the documents of a batch one after another, so that their numbers follow the list. Bypasses the
 * offline queue, which could publish documents that the office has discarded meanwhile.
 */
export function useBatch() {
  const toast = useToast()
  const { busy, write } = useWrite('documents')
  const [batch, setBatch] = useState<Batch | null>(null)
  /** Number of drafts created so far. */
  const [made, setMade] = useState(0)
  const isLeft = useRef(false)
  useEffect(() => {
    isLeft.current = false
    return () => {
      isLeft.current = true
    }
  }, [])

  const show = (item: BatchItem) => setBatch((now) => now && withItem(now, item))

  async function run(
    items: readonly BatchItem[],
    step: (item: BatchItem) => Promise<BatchItem>,
    { failed, onDone = show, finish }: { failed: string; onDone?: typeof show; finish?: (done: BatchItem[]) => void },
  ) {
    await write(() => runOneByOne(items, step, { failed, onDone, isLeft: () => isLeft.current }), {
      done: () => null,
      failed,
      close: (done) => !isLeft.current && finish?.(done ?? []),
    })
  }

  async function generate(start: Omit<Batch, 'id' | 'items'>, students: readonly StudentListItem[]) {
    const next = { ...start, id: newRepeatKey() }
    setMade(0)
    await run(
      students.map((student) => ({ student, document: null, status: 'pending', errorMessage: null })),
      ({ student }) => draftPaper(next, student, unqueuedApiClient()),
      {
        failed: NOT_DRAFTED,
        onDone: () => setMade((count) => count + 1),
        finish(items) {
          setBatch({ ...next, items })
          const failures = items.filter(hasFailed).length
          if (failures > 0) toast(`Generated with ${failures} failure(s). Review before publishing.`, 'error')
          else toast(`Generated ${items.length} draft document(s). Review before publishing.`, 'success')
        },
      },
    )
  }

  async function publish(items: readonly BatchItem[]) {
    const step = async (item: BatchItem) => {
      if (item.document) show({ ...item, status: 'publishing', errorMessage: null })
      return publishPaper(item, unqueuedApiClient())
    }
    await run(items, step, {
      failed: 'Publish failed',
      finish(tried) {
        const published = tried.filter(isPublished).length
        const failed = tried.length - published
        if (failed > 0) toast(`Published ${published}, failed ${failed}. Retry only failed items.`, 'error')
        else toast(`Published ${published} document(s)`, 'success')
      },
    })
  }

  /** Retries publishing failed items. If there are none, retries creating the missing drafts. */
  async function retry({ items, ...start }: Batch) {
    const failed = items.filter(hasFailed)
    const unpublished = failed.filter(({ document }) => document)
    if (unpublished.length > 0) return publish(unpublished)
    await run(failed, ({ student }) => draftPaper(start, student, unqueuedApiClient()), { failed: NOT_DRAFTED })
  }

  /**
   * Deletes the drafts. Other failures can be ignored, because only the office sees drafts, but a conflict means that
   * the document was already published and only the response was lost.
   */
  async function discard({ items }: Batch) {
    const drafts = items.filter((item) => item.document && !isPublished(item))
    let published = 0
    const remove = async ({ document }: BatchItem) => {
      await deleteGeneratedDocument(document!.id).catch((error: unknown) => {
        if (isConflictError(error)) published += 1
      })
    }
    await write(() => sendEach('drafts', drafts, remove), {
      done: () => null,
      failed: 'Failed to remove drafts',
      close() {
        setBatch(null)
        if (published > 0) toast(`Already published, so not removed: ${counted(published, 'document')}`, 'info')
      },
    })
  }

  return { batch, busy, made, generate, publish, retry, discard }
}
