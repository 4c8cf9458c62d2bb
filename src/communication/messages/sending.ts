import { useSyncExternalStore } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { createStore } from '../../core/store.ts'

const NONE: readonly string[] = []

/**
 * The replies being sent in each conversation, next one first. Shared, so that sending continues while another
 * conversation is open.
 */
const sending = createStore<Readonly<Record<Uuid, readonly string[] | undefined>>>({})

export const getSending = (threadId: Uuid) => sending.get()[threadId] ?? NONE
export const setSending = (threadId: Uuid, texts: readonly string[]) =>
  sending.set({ ...sending.get(), [threadId]: texts })

export const useSending = (threadId: Uuid) => useSyncExternalStore(sending.subscribe, () => getSending(threadId))
