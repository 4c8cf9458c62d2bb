import { useEffect } from 'react'
import { formsWithoutDraft } from '../../core/storage/formsWithoutDraft.ts'
import { createStore } from '../../core/store.ts'

/** Number of forms with unsaved changes, for actions that remove a form without leaving the page. */
export const unsavedForms = createStore(0)

/** Counts a form with unsaved changes for as long as the calling component is mounted. */
export function useUnsaved({ isSafe }: { isSafe: boolean }) {
  useEffect(() => countIn(unsavedForms), [])
  useEffect(() => (isSafe ? undefined : countIn(formsWithoutDraft)), [isSafe])
}

function countIn(store: typeof unsavedForms) {
  store.set(store.get() + 1)
  return () => store.set(store.get() - 1)
}
