import { createStore } from '../store.ts'
import { type AuthUser, readStoredApiUser } from './session.ts'

// Apart from the ways in and out: every page needs to know who is signed in, also those that visitors see first.

export type AuthStatus = 'idle' | 'loading' | 'authenticated' | 'unauthenticated'

export interface AuthState {
  status: AuthStatus
  user: AuthUser | null
  /** Why the last sign-in or sign-up failed, or the session ended. It stays until the next one or `clearError`. */
  error: string | null
}

const store = createStore(stateAtStart())

function stateAtStart(): AuthState {
  const user = readStoredApiUser()
  return { status: user ? 'authenticated' : 'idle', user, error: null }
}

export const getAuthState = store.get
export const subscribeAuthState = store.subscribe

export const changeAuthState = (part: Partial<AuthState>) => store.set({ ...store.get(), ...part })

export const clearError = () => changeAuthState({ error: null })
