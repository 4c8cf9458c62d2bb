import { useNavigate } from '@tanstack/react-router'
import { createContext, type ReactNode, useCallback, useContext, useEffect, useMemo, useSyncExternalStore } from 'react'
import { setUnauthorizedHandler } from '../api/admin.ts'
import { assertProductionApiConfig } from '../settings.ts'
import {
  type AuthState,
  applyApiActiveInstitute,
  clearApiActiveInstitutePresentation,
  clearError,
  endRefusedSession,
  followOtherTabs,
  getAuthState,
  patchAuthenticatedUser,
  refreshRights,
  restoreSession,
  signIn,
  signInWithStaffOtp,
  signInWithStaffPassword,
  signOut,
  signUp,
  subscribeAuthState,
} from './authState.ts'
import { SIGNED_OUT_PATH } from './paths.ts'

const operations = {
  signIn,
  signInWithStaffOtp,
  signInWithStaffPassword,
  signUp,
  signOut,
  patchAuthenticatedUser,
  applyApiActiveInstitute,
  clearApiActiveInstitutePresentation,
  clearError,
}

export type AuthContextValue = AuthState &
  typeof operations & {
    isAuthenticated: boolean
    /** Nobody knows yet whether somebody is signed in. */
    isLoading: boolean
  }

const AuthContext = createContext<AuthContextValue | null>(null)

export function AuthProvider({ children }: { children: ReactNode }) {
  const state = useSyncExternalStore(subscribeAuthState, getAuthState)

  useEffect(() => {
    assertProductionApiConfig()
    setUnauthorizedHandler(endRefusedSession)
    const ended = new AbortController()
    const { signal } = ended
    window.addEventListener('storage', followOtherTabs, { signal })
    for (const event of ['focus', 'visibilitychange', 'online'])
      window.addEventListener(event, refreshRights, { signal })
    void restoreSession()
    return () => {
      setUnauthorizedHandler(null)
      ended.abort()
    }
  }, [])

  const value = useMemo(
    () => ({
      ...state,
      ...operations,
      isAuthenticated: state.status === 'authenticated',
      isLoading: state.status === 'idle' || state.status === 'loading',
    }),
    [state],
  )
  return <AuthContext value={value}>{children}</AuthContext>
}

export function useAuth(): AuthContextValue {
  const value = useContext(AuthContext)
  if (!value) throw new Error('useAuth must be used within <AuthProvider>')
  return value
}

/** Signs out and leaves the page, also one that signed-out visitors may see. */
export function useSignOut() {
  const navigate = useNavigate()
  return useCallback(async () => {
    await signOut()
    await navigate({ to: SIGNED_OUT_PATH, replace: true })
  }, [navigate])
}
