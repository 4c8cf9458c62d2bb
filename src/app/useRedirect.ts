import { useNavigate } from '@tanstack/react-router'
import { useLayoutEffect, useSyncExternalStore } from 'react'
import { unsavedForms } from '../shell/form/unsaved.ts'

const hasUnsavedForm = () => unsavedForms.get() > 0

/** Redirects from `path` to `target`, unless that is null. */
export function useRedirect(path: string, target: string | null) {
  const navigate = useNavigate()
  // The user may stay to finish a form with unsaved changes. Redirect again once it is saved or closed.
  const isHeld = useSyncExternalStore(unsavedForms.subscribe, hasUnsavedForm)
  // A layout effect, so that a page that the user may not see never appears. It runs again for each new path, because
  // the route guard and `PageRedirect` may redirect at the same time, each to a page that the other one closes.
  useLayoutEffect(() => {
    if (target) void navigate({ href: target, replace: true })
  }, [path, target, isHeld, navigate])
}
