import type { UseQueryResult } from '@tanstack/react-query'
import { CalendarClock, CloudAlert } from 'lucide-react'
import { formatDayLabel, todayInTimeZone } from '../core/format/dates.ts'
import { isDeviceOnline } from '../core/online.ts'
import { rightTime } from '../core/timing/clock.ts'
import { CautionNotice } from '../shell/kit/CautionNotice.tsx'
import { formatClockTime } from './formats.ts'

/**
 * Live data is refetched every few seconds, and every minute in a hidden tab. Older data means that refetching has
 * failed.
 */
const OUTDATED_AFTER_MS = 90_000

type LiveQuery = Pick<UseQueryResult, 'data' | 'dataUpdatedAt' | 'error' | 'isEnabled' | 'isFetching' | 'refetch'>

/** Whether the data of all queries is current. */
export const isUpToDate = (queries: readonly LiveQuery[], now: number) =>
  queries.every((query) => !query.error && !isOutdated(query, now))

const isOutdated = ({ data, dataUpdatedAt, isFetching }: LiveQuery, now: number) =>
  data !== undefined && (!isDeviceOnline() || (!isFetching && now - rightTime(dataUpdatedAt) > OUTDATED_AFTER_MS))

interface LiveNoticeProps {
  queries: readonly LiveQuery[]
  now: number
}

/** Says what could not be loaded and how old the rest is, because outdated data would look like a quiet day. */
export function LiveNotice({ queries, now }: LiveNoticeProps) {
  if (isUpToDate(queries, now)) return null
  const old = queries.filter((query) => query.data !== undefined && (query.error || isOutdated(query, now)))
  const reasons = new Set(queries.flatMap(({ error }) => (error ? [error.message] : [])))
  // The time when the oldest outdated data was loaded, or the current time if no data is outdated.
  const since = Math.min(now, ...old.map(({ dataUpdatedAt }) => rightTime(dataUpdatedAt)))
  const day = todayInTimeZone(undefined, new Date(since))
  // A view keeps the day on which it was opened, so tell the user if that day is over.
  if (reasons.size === 0 && day !== todayInTimeZone(undefined, new Date(now)))
    return (
      <CautionNotice icon={<CalendarClock aria-hidden="true" />} action="Show today" onAction={() => location.reload()}>
        This page shows transport for {formatDayLabel(day)}.
      </CautionNotice>
    )
  return (
    <CautionNotice
      icon={<CloudAlert aria-hidden="true" />}
      action="Try again"
      busy={queries.some(({ isFetching }) => isFetching)}
      // Queries with data are disabled while the device seems offline. Refetch them too, because it may be online.
      onAction={() => queries.forEach(({ data, isEnabled, refetch }) => (isEnabled || data) && void refetch())}
    >
      {[old.length > 0 && `Not up to date: last updated at ${formatClockTime(since)}.`, ...reasons]
        .filter(Boolean)
        .join(' ')}
    </CautionNotice>
  )
}
