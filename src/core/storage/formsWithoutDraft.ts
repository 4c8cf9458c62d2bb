import { createStore } from '../store.ts'

// Separate from `drafts.ts`, which the sign-in page does not need.

/** Number of forms with typed text that is neither a draft nor being sent, and is lost when the session ends. */
export const formsWithoutDraft = createStore(0)
