import { useEffect } from 'react'
import { createStore } from '../../core/store.ts'

/** How many there are, for what takes a form away without leading to another page. */
export const unsavedForms = createStore(0)

/** Counts the form that calls it, for as long as something in it is not saved. */
export function useUnsaved() {
  useEffect(() => {
    unsavedForms.set(unsavedForms.get() + 1)
    return () => unsavedForms.set(unsavedForms.get() - 1)
  }, [])
}
