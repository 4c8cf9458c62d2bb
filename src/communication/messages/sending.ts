import { useSyncExternalStore } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { createStore } from '../../core/store.ts'

const NONE: readonly string[] = []

/** The answers on their way in each conversation, the next one first, also while their writer looks at another one. */
const sending = createStore<Readonly<Record<Uuid, readonly string[] | undefined>>>({})

export const getSending = (threadId: Uuid) => sending.get()[threadId] ?? NONE
export const setSending = (threadId: Uuid, texts: readonly string[]) =>
  sending.set({ ...sending.get(), [threadId]: texts })

export const useSending = (threadId: Uuid) => useSyncExternalStore(sending.subscribe, () => getSending(threadId))
