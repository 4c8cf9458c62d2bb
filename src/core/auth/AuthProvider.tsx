import { createContext, type ReactNode, useContext, useEffect, useMemo, useState, useSyncExternalStore } from 'react'
import { NOT_FETCHED } from '../api/error.ts'
import { assertProductionApiConfig } from '../settings.ts'
import { type AuthState, changeAuthState, getAuthState, subscribeAuthState } from './authStore.ts'
import { loadAuthState } from './loadAuthState.ts'
import { hasStoredRefreshToken, mayUseSessionFromUrl, urlCarriesSession } from './storedSession.ts'

type AuthContextValue = AuthState & {
  isAuthenticated: boolean
  /** It is not known yet whether a user is signed in. */
  isLoading: boolean
}

const AuthContext = createContext<AuthContextValue | null>(null)

async function findSession() {
  const { user } = getAuthState()
  // A session in the URL is ignored while a user is signed in. Remove it, so that its token does not stay in the
  // address bar.
  if (urlCarriesSession() && !mayUseSessionFromUrl()) {
    history.replaceState(history.state, '', location.pathname + location.search)
  }
  if (!user && !hasStoredRefreshToken() && !urlCarriesSession()) {
    changeAuthState({ status: 'unauthenticated' })
    return
  }
  try {
    const { restoreSession } = await loadAuthState()
    await restoreSession()
  } catch (cause) {
    // The code for sessions could not be loaded. A stored user stays signed in and works with the data on this device.
    if (!user) throw new Error(NOT_FETCHED, { cause })
  }
}

export function AuthProvider({ children }: { children: ReactNode }) {
  const state = useSyncExternalStore(subscribeAuthState, getAuthState)
  const [failure, setFailure] = useState<unknown>()

  useEffect(() => {
    assertProductionApiConfig()
    findSession().catch(setFailure)
  }, [])
  if (failure) throw failure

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
