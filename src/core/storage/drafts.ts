import { useCallback, useState, useSyncExternalStore } from 'react'
import { signedInUserId } from '../auth/session.ts'
import { createClientDataStore } from './clientStore.ts'
import { removeKey } from './storage.ts'

const draftsKey = () => `tavrin.admin.drafts.v1.${signedInUserId() ?? ''}` as const

/** Drafts by name, such as "reply 4ac7fd89-…". */
const drafts = createClientDataStore<Record<string, unknown>>({
  storageKey: draftsKey,
  seed: () => ({}),
  normalize: (value) => (value instanceof Object ? value : {}) as Record<string, unknown>,
})

/**
 * Drafts typed in this window. They take precedence over stored ones, because another window may have the
 * same form open and send it.
 */
const typedHere = new Map<string, unknown>()
const placeOf = (name: string) => `${draftsKey()} ${name}`
const draftOf = (name: string) => typedHere.get(placeOf(name)) ?? drafts.load()[name]

/**
 * Like `useState`, for input that is not saved yet. With a name, it survives a reload and a phone that closes the page.
 * An empty value removes the draft. Without a name, it lasts as long as the component.
 */
export function useDraft<Value extends object | string>(name: string | undefined, blank: Value) {
  const [own, setOwn] = useState(blank)
  const kept = useSyncExternalStore(drafts.subscribe, () => (name ? draftOf(name) : own)) as Value | undefined

  const change = useCallback(
    (next: (value: Value) => Value) => {
      if (!name) return setOwn(next)
      const value = next((draftOf(name) as Value | undefined) ?? blank)
      if (Object.keys(value).length === 0) return discardDrafts([name])
      typedHere.set(placeOf(name), value)
      drafts.mutate((all) => ({ ...all, [name]: value }))
    },
    [name, blank],
  )
  return [kept ?? blank, change] as const
}

export function discardDrafts(names: readonly string[]) {
  for (const name of names) typedHere.delete(placeOf(name))
  removeStored(names)
}

const removeStored = (names: readonly string[]) =>
  drafts.mutate((all) => Object.fromEntries(Object.entries(all).filter(([name]) => !names.includes(name))))

/**
 * Call as soon as a draft is saved: if the page closes now, the draft must not come back as unsaved. This window still
 * shows it until it is discarded, because the saved data may not be loaded yet.
 */
export function markDraftSaved(name: string) {
  const value = draftOf(name)
  if (value !== undefined) typedHere.set(placeOf(name), value)
  removeStored([name])
}

/** Removes the drafts when the user signs out. When the service ends the session, they stay for the same user. */
export function forgetDrafts() {
  typedHere.clear()
  removeKey(draftsKey())
}

/** All drafts by name, for lists that mark records with a draft. */
export const useDrafts = drafts.useSnapshot
