import { useEffect } from 'react'
import { createStore } from '../../core/store.ts'

/** Number of forms with unsaved changes, for actions that remove a form without leaving the page. */
export const unsavedForms = createStore(0)

/** Counts a form with unsaved changes for as long as the calling component is mounted. */
export function useUnsaved() {
  useEffect(() => {
    unsavedForms.set(unsavedForms.get() + 1)
    return () => unsavedForms.set(unsavedForms.get() - 1)
  }, [])
}
