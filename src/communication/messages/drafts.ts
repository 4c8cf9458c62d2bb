import type { Uuid } from '../../core/api/wireTypes.ts'
import { createClientDataStore } from '../../core/clientStore.ts'

/** Answers that somebody has begun, by conversation: they wait there through other pages and a reload. */
const drafts = createClientDataStore<Record<Uuid, string | undefined>>({
  storageKey: 'tavrin.admin.message-drafts.v1',
  seed: () => ({}),
})

export function useDraft(threadId: Uuid) {
  const text = drafts.useSnapshot()[threadId] ?? ''
  // What is undefined leaves no trace in the stored text.
  const setText = (next: string) => void drafts.mutate((all) => ({ ...all, [threadId]: next || undefined }))
  return [text, setText] as const
}
