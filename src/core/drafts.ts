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

/**
 * Like `useState`, for what somebody has typed or marked and not saved yet: under its name it outlasts a reload, and a
 * phone that drops the page without a word. Emptied, it is forgotten. Without a name it lives as long as the screen.
 */
export function useDraft<Value extends object | string>(name: string | undefined, blank: Value) {
  const [own, setOwn] = useState(blank)
  const kept = useSyncExternalStore(drafts.subscribe, () => (name ? drafts.load()[name] : own)) as Value | undefined

  const change = useCallback(
    (next: (value: Value) => Value) => {
      if (!name) return setOwn(next)
      drafts.mutate(({ [name]: before, ...others }) => {
        const value = next((before as Value | undefined) ?? blank)
        return Object.keys(value).length > 0 ? { ...others, [name]: value } : others
      })
    },
    [name, blank],
  )
  return [kept ?? blank, change] as const
}

/** For whoever signs out. A session that the service has ended leaves them to the same user. */
export const forgetDrafts = () => removeKey(draftsKey())

/** All of them by name, for a list that tells where something is begun. */
export const useDrafts = drafts.useSnapshot
