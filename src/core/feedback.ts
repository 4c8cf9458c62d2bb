import { readJson, writeJson } from './storage/storage.ts'
import { currentDate } from './timing/clock.ts'

const FEEDBACK_KEY = 'tavrin.platform.feedback.v1'
const FEEDBACK_MAX_ENTRIES = 100

export const FEEDBACK_KIND_OPTIONS = [
  { value: 'bug', label: 'Bug' },
  { value: 'feature', label: 'Feature Request' },
  { value: 'experience', label: 'Experience' },
] as const

export type FeedbackKind = (typeof FEEDBACK_KIND_OPTIONS)[number]['value']

export interface PlatformFeedback {
  /** Where the form was shown. */
  source: string
  kind: FeedbackKind
  rating: number
  message: string
  screenshotFileName?: string
  screenshotDataUrl?: string
}

export interface PlatformFeedbackSubmitter {
  resolveInstituteId: () => string | null
  submit: (feedback: PlatformFeedback & { instituteId: string }) => Promise<unknown>
}

interface StoredFeedback {
  id: string
  source: string
  kind: FeedbackKind
  rating: number
  message: string
  screenshotFileName: string | null
  screenshotDataUrl: string | null
  createdAt: string
}

let submitter: PlatformFeedbackSubmitter | null = null

/**
 * Sets how feedback is sent to the service. The signed-in pages call this function. Without a submitter, feedback stays
 * on the device.
 */
export function setPlatformFeedbackSubmitter(next: PlatformFeedbackSubmitter | null): void {
  submitter = next
}

export async function submitPlatformFeedback(
  feedback: PlatformFeedback,
): Promise<{ mode: 'api' } | { mode: 'demo'; entry: StoredFeedback }> {
  if (!submitter) return { mode: 'demo', entry: keepOnDevice(feedback) }
  const instituteId = submitter.resolveInstituteId()
  if (!instituteId) throw new Error('Feedback requires an active institute. Select an institute and try again.')
  await submitter.submit({ ...feedback, instituteId })
  return { mode: 'api' }
}

function keepOnDevice(feedback: PlatformFeedback): StoredFeedback {
  const now = currentDate()
  const entry: StoredFeedback = {
    id: `fb-${now.getTime()}-${Math.random().toString(36).slice(2, 7).padEnd(5, '0')}`,
    source: feedback.source,
    kind: feedback.kind,
    rating: feedback.rating,
    message: feedback.message.trim(),
    screenshotFileName: feedback.screenshotFileName ?? null,
    screenshotDataUrl: feedback.screenshotDataUrl ?? null,
    createdAt: now.toISOString(),
  }
  const stored = readJson(FEEDBACK_KEY)
  const earlier: unknown[] = Array.isArray(stored) ? stored : []
  if (writeJson(FEEDBACK_KEY, [entry, ...earlier].slice(0, FEEDBACK_MAX_ENTRIES))) {
    globalThis.window?.dispatchEvent(new Event('tavrin-platform-feedback-updated'))
  }
  return entry
}
