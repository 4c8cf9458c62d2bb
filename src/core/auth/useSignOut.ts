import { useNavigate } from '@tanstack/react-router'
import { useCallback } from 'react'
import { signOut } from './authState.ts'
import { SIGNED_OUT_PATH } from './paths.ts'

/** Returns a function that signs the user out and opens the welcome page, even from a page that visitors may see. */
export function useSignOut() {
  const navigate = useNavigate()
  return useCallback(async () => {
    await signOut()
    await navigate({ to: SIGNED_OUT_PATH, replace: true })
  }, [navigate])
}
