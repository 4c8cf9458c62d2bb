import { useEffect } from 'react'

let count = 0

/** For what takes a form away without leading to another page. */
export const hasUnsavedForms = () => count > 0

/** Counts the form that calls it, for as long as something in it is not saved. */
export function useUnsaved() {
  useEffect(() => {
    count += 1
    return () => {
      count -= 1
    }
  }, [])
}
