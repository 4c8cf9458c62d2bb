import { useCallback, useState, useSyncExternalStore } from 'react'
import { signedInUserId } from './auth/session.ts'
import { createClientDataStore } from './clientStore.ts'
import { removeKey } from './storage.ts'

const draftsKey = () => `tavrin.admin.drafts.v1.${signedInUserId() ?? ''}` as const

/** By what they are for: "reply 4ac7fd89-…". */
const drafts = createClientDataStore<Record<string, unknown>>({
  storageKey: draftsKey,
  seed: () => ({}),
  normalize: (value) => (value instanceof Object ? value : {}) as Record<string, unknown>,
})

/** What was typed in this window. Another one may have the same form open, and send it. */
const typedHere = new Map<string, unknown>()
const placeOf = (name: string) => `${draftsKey()} ${name}`
const draftOf = (name: string) => typedHere.get(placeOf(name)) ?? drafts.load()[name]

/**
 * Like `useState`, for what somebody has typed or marked and not saved yet: under its name it outlasts a reload, and a
 * phone that drops the page without a word. Emptied, it is forgotten. Without a name it lives as long as the screen.
 */
export function useDraft<Value extends object | string>(name: string | undefined, blank: Value) {
  const [own, setOwn] = useState(blank)
  const kept = useSyncExternalStore(drafts.subscribe, () => (name ? draftOf(name) : own)) as Value | undefined

  const change = useCallback(
    (next: (value: Value) => Value) => {
      if (!name) return setOwn(next)
      const value = next((draftOf(name) as Value | undefined) ?? blank)
      const isEmpty = Object.keys(value).length === 0
      if (isEmpty) typedHere.delete(placeOf(name))
      else typedHere.set(placeOf(name), value)
      drafts.mutate((all) => {
        const others = Object.entries(all).filter(([other]) => other !== name)
        return Object.fromEntries(isEmpty ? others : [...others, [name, value]])
      })
    },
    [name, blank],
  )
  return [kept ?? blank, change] as const
}

/** For whoever signs out. A session that the service has ended leaves them to the same user. */
export function forgetDrafts() {
  typedHere.clear()
  removeKey(draftsKey())
}

/** All of them by name, for a list that tells where something is begun. */
export const useDrafts = drafts.useSnapshot
