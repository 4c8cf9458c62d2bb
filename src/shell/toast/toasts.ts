import { createStore } from '../../core/store.ts'
import type { Toast } from './ToastCard.tsx'

/**
 * The messages on screen. They outlast the page of the user, so that the outcome of a change can still be read on the
 * sign-in page if the session ends meanwhile.
 */
export const toasts = createStore<readonly Toast[]>([])
