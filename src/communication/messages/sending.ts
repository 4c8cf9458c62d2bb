import { useSyncExternalStore } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { createStore } from '../../core/store.ts'

/** The answer on its way in each conversation, also while its writer looks at another one. */
const sending = createStore<Readonly<Record<Uuid, string | undefined>>>({})

export const useSending = (threadId: Uuid) =>
  useSyncExternalStore(sending.subscribe, () => sending.get()[threadId] ?? '')
export const setSending = (threadId: Uuid, text: string) => sending.set({ ...sending.get(), [threadId]: text })
