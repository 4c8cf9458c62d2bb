import { createStore } from '../store.ts'
import { type AuthUser, readStoredApiUser } from './session.ts'

// Separate from `authState.ts`, because every page needs to know who is signed in, even the first page of a visitor.

type AuthStatus = 'idle' | 'loading' | 'authenticated' | 'unauthenticated'

export interface AuthState {
  status: AuthStatus
  user: AuthUser | null
  /** Why the last sign-in or sign-up failed, or the session ended. Kept until the next sign-in or `clearError`. */
  error: string | null
}

const store = createStore(stateAtStart())

function stateAtStart(): AuthState {
  const user = readStoredApiUser()
  return { status: user ? 'authenticated' : 'idle', user, error: null }
}

export const getAuthState = store.get
export const subscribeAuthState = store.subscribe

/**
 * Changes some fields of the state. Keeps the same objects if their values are equal, because each page start loads the
 * signed-in user again, which must not cause a re-render.
 */
export function changeAuthState(part: Partial<AuthState>) {
  const before = store.get()
  const next = { ...before, ...part }
  if (before.user && next.user && isSameUser(before.user, next.user)) next.user = before.user
  if (!hasSameFields(before, next)) store.set(next)
}

/** Same user, ignoring timestamps that change on every read. */
const isSameUser = (before: AuthUser, next: AuthUser) =>
  hasSameFields(before, { ...next, createdAt: before.createdAt, lastLoginAt: before.lastLoginAt })

const hasSameFields = <Value extends object>(a: Value, b: Value) =>
  (Object.keys({ ...a, ...b }) as (keyof Value)[]).every((key) => Object.is(a[key], b[key]))

export const clearError = () => changeAuthState({ error: null })
