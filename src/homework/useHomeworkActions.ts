/*
 * Provides the two homework writes together with the id of the homework being changed. Each action
 * notes the id before it starts the write, so that menus and dialog can tell which row is busy.
 */
import { useState } from 'react'
import type { Uuid } from '../core/api/wireTypes.ts'
import type { HomeworkItem } from '../data/homework.ts'
import { useWrite } from '../shell/writes/useWrite.ts'
import { deleteHomework, expireHomework } from './homeworkWrites.ts'

export type HomeworkActions = ReturnType<typeof useHomeworkActions>

/** Homework actions. Only one can run at a time on the page. */
export function useHomeworkActions() {
  const { busy, write } = useWrite('homework')
  // Not cleared after a write; `busyId` hides the old id as soon as `busy` is false.
  const [lastId, setLastId] = useState<Uuid | null>(null)

  return {
    /** Id of the homework being changed. */
    busyId: busy ? lastId : null,
    expire({ id }: HomeworkItem) {
      setLastId(id)
      void write(() => expireHomework(id), { done: 'Homework expired', failed: 'Failed to expire homework' })
    },
    // The dialog passes `close`; the row menu has nothing to close and leaves it out.
    remove({ id }: HomeworkItem, close?: () => void) {
      setLastId(id)
      void write(() => deleteHomework(id), { done: 'Homework deleted', failed: 'Failed to delete homework', close })
    },
  }
}
