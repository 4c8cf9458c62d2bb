import { useSyncExternalStore } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { createClientDataStore } from '../../core/clientStore.ts'
import { createStore } from '../../core/store.ts'

/** Answers that somebody has begun, by conversation: they wait there through other pages and a reload. */
const drafts = createClientDataStore<Record<Uuid, string | undefined>>({
  storageKey: 'tavrin.admin.message-drafts.v1',
  seed: () => ({}),
})

export function useDraft(threadId: Uuid) {
  const text = drafts.useSnapshot()[threadId] ?? ''
  // What is undefined leaves no trace in the stored text.
  const change = (next: (text: string) => string) =>
    void drafts.mutate((all) => ({ ...all, [threadId]: next(all[threadId] ?? '') || undefined }))
  return [text, change] as const
}

/** The answer on its way in each conversation, also while its writer looks at another one. */
const sending = createStore<Readonly<Record<Uuid, string | undefined>>>({})

export const useSending = (threadId: Uuid) =>
  useSyncExternalStore(sending.subscribe, () => sending.get()[threadId] ?? '')
export const setSending = (threadId: Uuid, text: string) => sending.set({ ...sending.get(), [threadId]: text })
