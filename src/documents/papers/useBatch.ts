import { useEffect, useRef, useState } from 'react'
import { unqueuedApiClient } from '../../core/api/unqueued.ts'
import type { StudentListItem } from '../../data/students.ts'
import { useToast } from '../../shell/toast/useToast.ts'
import { useWrite } from '../../shell/useWrite.ts'
import {
  type Batch,
  type BatchItem,
  draftPaper,
  hasFailed,
  isPublished,
  newBatchId,
  publishPaper,
  withItem,
} from './batch.ts'
import { deleteGeneratedDocument } from './paperWrites.ts'

/**
 * Makes and publishes the papers of one batch, strictly one after another: so their numbers follow the list. Nothing of
 * it waits in the offline queue, which would publish what the office has discarded meanwhile.
 */
export function useBatch() {
  const toast = useToast()
  const { busy, write } = useWrite('documents')
  const [batch, setBatch] = useState<Batch | null>(null)
  /** How many are made while the batch is still growing. */
  const [made, setMade] = useState(0)
  const isLeft = useRef(false)
  useEffect(() => {
    isLeft.current = false
    return () => {
      isLeft.current = true
    }
  }, [])

  /** Failures stay with their papers and stop no other. Whoever leaves the page ends it. */
  async function run(
    items: readonly BatchItem[],
    step: (item: BatchItem) => Promise<BatchItem>,
    finish: (done: BatchItem[]) => void = () => {},
  ) {
    const send = async () => {
      const done: BatchItem[] = []
      for (const item of items) {
        if (!isLeft.current) done.push(await step(item))
      }
      return done
    }
    await write(send, {
      done: () => null,
      failed: 'The documents could not be sent',
      close: (done) => !isLeft.current && finish(done ?? []),
    })
  }

  async function generate(start: Omit<Batch, 'id' | 'items'>, students: readonly StudentListItem[]) {
    const next = { ...start, id: newBatchId() }
    setMade(0)
    await run(
      students.map((student) => ({ student, document: null, status: 'pending', errorMessage: null })),
      async ({ student }) => {
        const item = await draftPaper(next, student, unqueuedApiClient())
        setMade((count) => count + 1)
        return item
      },
      (items) => {
        setBatch({ ...next, items })
        const failures = items.filter(hasFailed).length
        if (failures > 0) toast(`Generated with ${failures} failure(s). Review before publishing.`, 'error')
        else toast(`Generated ${items.length} draft document(s). Review before publishing.`, 'success')
      },
    )
  }

  const show = (item: BatchItem) => {
    setBatch((now) => now && withItem(now, item))
    return item
  }

  async function publish(items: readonly BatchItem[]) {
    await run(
      items,
      async (item) => {
        if (item.document) show({ ...item, status: 'publishing', errorMessage: null })
        return show(await publishPaper(item, unqueuedApiClient()))
      },
      (tried) => {
        const published = tried.filter(isPublished).length
        const failed = tried.length - published
        if (failed > 0) toast(`Published ${published}, failed ${failed}. Retry only failed items.`, 'error')
        else toast(`Published ${published} document(s)`, 'success')
      },
    )
  }

  /** Publishes again what could not be published or, when there is none, makes the drafts that are missing. */
  async function retry({ items, ...start }: Batch) {
    const failed = items.filter(hasFailed)
    const unpublished = failed.filter(({ document }) => document)
    if (unpublished.length > 0) await publish(unpublished)
    else await run(failed, async ({ student }) => show(await draftPaper(start, student, unqueuedApiClient())))
  }

  /** Published ones stay. A draft that cannot be deleted is seen by nobody. */
  async function discard({ items }: Batch) {
    const drafts = items.filter((item) => item.document && !isPublished(item))
    const remove = async (item: BatchItem) => {
      await deleteGeneratedDocument(item.document!.id).catch(() => {})
      return item
    }
    await run(drafts, remove, () => setBatch(null))
  }

  return { batch, busy, made, generate, publish, retry, discard }
}
