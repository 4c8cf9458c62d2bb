import type { CreateAttempt, CreateMemory } from '../../core/api/create.ts'
import { withoutSecrets } from '../../core/secretWords.ts'
import { useDraft } from '../../core/storage/drafts.ts'

const NOTHING_SENT: { attempt?: CreateAttempt } = {}

/**
 * For a form whose new record is never queued offline: remembers that it was sent without getting an answer, so that
 * sending it again creates no second record. Pass it to `useForm`, with the same `keptAs`, and as an option of the
 * create. A kept attempt lacks its secrets, so sending the form again also sends those again.
 */
export function useCreateMemory(keptAs?: string): CreateMemory {
  const [{ attempt }, setSent] = useDraft(keptAs && `${keptAs} sent`, NOTHING_SENT)
  const stored = (next: CreateAttempt) =>
    keptAs ? (JSON.parse(JSON.stringify(next, withoutSecrets)) as CreateAttempt) : next
  return { attempt, keep: (next) => setSent(() => (next ? { attempt: stored(next) } : NOTHING_SENT)), isOfForm: true }
}
