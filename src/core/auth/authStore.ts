import { createStore } from '../store.ts'
import { type AuthUser, readStoredApiUser } from './session.ts'

// Apart from the ways in and out: every page needs to know who is signed in, also those that visitors see first.

type AuthStatus = 'idle' | 'loading' | 'authenticated' | 'unauthenticated'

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

/** Each start confirms who is signed in. Nothing is drawn anew for that. */
export function changeAuthState(part: Partial<AuthState>) {
  const before = store.get()
  const next = { ...before, ...part }
  if (before.user && next.user && isSameUser(before.user, next.user)) next.user = before.user
  if (!hasSameFields(before, next)) store.set(next)
}

/** Whoever has only been asked for again bears new times. */
const isSameUser = (before: AuthUser, next: AuthUser) =>
  hasSameFields(before, { ...next, createdAt: before.createdAt, lastLoginAt: before.lastLoginAt })

const hasSameFields = <Value extends object>(a: Value, b: Value) =>
  (Object.keys({ ...a, ...b }) as (keyof Value)[]).every((key) => Object.is(a[key], b[key]))

export const clearError = () => changeAuthState({ error: null })
