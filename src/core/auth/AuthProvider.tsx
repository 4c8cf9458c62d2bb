import { createContext, type ReactNode, useContext, useEffect, useMemo, useSyncExternalStore } from 'react'
import { assertProductionApiConfig } from '../settings.ts'
import { type AuthState, changeAuthState, getAuthState, subscribeAuthState } from './authStore.ts'
import { loadAuthState } from './loadAuthState.ts'
import { hasStoredRefreshToken, urlCarriesSession } from './storedSession.ts'

export type AuthContextValue = AuthState & {
  isAuthenticated: boolean
  /** Nobody knows yet whether somebody is signed in. */
  isLoading: boolean
}

const AuthContext = createContext<AuthContextValue | null>(null)

function findSession() {
  const { user } = getAuthState()
  if (!user && !hasStoredRefreshToken() && !urlCarriesSession()) {
    changeAuthState({ status: 'unauthenticated' })
    return
  }
  loadAuthState().then(
    ({ restoreSession }) => restoreSession(),
    // A stored user works on with what this device has.
    () => user ?? changeAuthState({ status: 'unauthenticated' }),
  )
}

export function AuthProvider({ children }: { children: ReactNode }) {
  const state = useSyncExternalStore(subscribeAuthState, getAuthState)

  useEffect(() => {
    assertProductionApiConfig()
    findSession()
  }, [])

  const value = useMemo(
    () => ({
      ...state,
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
