/*
 * Queries yesterday's missing diaries and shows them as a collapsible list of names, as an error
 * with a retry button, or not at all.
 */
import type { Uuid } from '../core/api/wireTypes.ts'
import { counted } from '../core/format/counted.ts'
import { daysBefore } from '../core/format/dates.ts'
import { useMissingDiariesQuery } from '../data/diary.ts'
import { httpStatusOf } from '../data/loading.ts'
import { Button } from '../shell/kit/Button.tsx'
import { useToday } from '../shell/useClock.ts'

/** Lists the teachers who wrote no diary yesterday. The home page shows only their number. */
export function MissingDiaries({ instituteId }: { instituteId: Uuid | null }) {
  // Yesterday is derived from the current day, so the query moves on when `useToday` does.
  const { data, error, isLoading, refetch } = useMissingDiariesQuery(instituteId, daysBefore(useToday(), 1))
  const names = data?.items.map(({ name }) => name) ?? []
  // A 403 gets no message: without data the names are empty, and the component renders nothing. If
  // data is already there, a later error leaves the list in place.
  if (!data && error && httpStatusOf(error) !== 403) {
    return (
      <div className="tv-row">
        <p role="status" className="tv-danger-text tv-text-small">
          Teachers without a diary yesterday could not be loaded.
        </p>
        <Button type="button" size="sm" onClick={() => void refetch()}>
          Try again
        </Button>
      </div>
    )
  }
  // While loading, the list stays visible with dots as placeholders.
  if (names.length === 0 && !isLoading) return null
  return (
    // Collapse a long list: after a Sunday it contains every teacher.
    <details open={names.length <= 10} className="tv-text-small">
      <summary>{isLoading ? '… teachers' : counted(names.length, 'teacher')} without a diary yesterday</summary>
      <span className="tv-muted">{isLoading ? '…' : names.join(', ')}</span>
    </details>
  )
}
