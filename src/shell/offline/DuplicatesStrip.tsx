import { useQueryClient } from '@tanstack/react-query'
import { CircleAlert } from 'lucide-react'
import { useEffect, useState } from 'react'
import { setDuplicateHandler } from '../../core/api/admin.ts'
import { subjectOfWrite } from '../../core/offline/waitingNames.ts'
import { Button } from '../kit/Button.tsx'

interface Duplicates {
  subject: string
  remedy: string
  areThere: () => Promise<boolean>
}

/** What to do about duplicates if deleting one is impossible or not enough, by the end of the path that creates them. */
const REMEDIES: [path: RegExp, remedy: string][] = [
  [/\/messages$/, 'A message can’t be taken back.'],
  [/\/(threads|group|programs)$/, 'Archive one of the two.'],
  [/\/openings$/, 'Keep only one of the two open.'],
  [/\/payments$/, 'Void one of the two.'],
  [/\/exams$/, 'Publish only one. The other can be deleted once its dates are over.'],
  [/\/(templates|config)$/, 'Both can stay.'],
  // Only one of the two was enrolled.
  [/\/students$/, 'Delete one of the two, then check in Enrollments that the other one is in its class.'],
]
const remedyFor = (path: string) => REMEDIES.find(([end]) => end.test(path))?.[1] ?? 'Delete one of the two.'

/** Delay before the check, because one deletion invalidates several lists at once. */
const SOON_MS = 500

/**
 * Warns of new records that a browser has sent twice, until one of the two is gone or the user dismisses the warning.
 */
export function DuplicatesStrip() {
  const [duplicates, setDuplicates] = useState<readonly Duplicates[]>([])
  const queries = useQueryClient().getQueryCache()
  useEffect(() => {
    setDuplicateHandler(({ path, body }, areThere) => {
      const subject = subjectOfWrite(path, body) ?? 'a new record'
      setDuplicates((others) => [...others, { subject, remedy: remedyFor(path), areThere }])
    })
    return () => setDuplicateHandler(null)
  }, [])

  useEffect(() => {
    if (duplicates.length === 0) return
    let timer: ReturnType<typeof setTimeout> | undefined
    // Remove the warning once a duplicate is gone. A user who still reads "Delete one of the two" might delete the
    // other as well.
    const look = async () => {
      const left = await Promise.all(duplicates.map(({ areThere }) => areThere().catch(() => true)))
      const gone = duplicates.filter((_, index) => !left[index])
      if (gone.length > 0) setDuplicates((all) => all.filter((pair) => !gone.includes(pair)))
    }
    const stop = queries.subscribe((event) => {
      if (event.type !== 'updated' || event.action.type !== 'invalidate') return
      clearTimeout(timer)
      timer = setTimeout(() => void look(), SOON_MS)
    })
    return () => {
      clearTimeout(timer)
      stop()
    }
  }, [duplicates, queries])

  const [first] = duplicates
  if (!first) return null
  const alike = duplicates.filter(({ remedy }) => remedy === first.remedy)
  return (
    <div className="tv-status-strip tv-status-strip--warning" role="status" aria-live="polite">
      <CircleAlert className="tv-status-strip__icon" aria-hidden="true" />
      <p className="tv-status-strip__text">
        <strong>Saved twice: {alike.map(({ subject }) => subject).join(', ')}.</strong>{' '}
        <span>This can happen on a weak connection. {first.remedy}</span>
      </p>
      <Button
        type="button"
        size="sm"
        onClick={() => setDuplicates((all) => all.filter((pair) => !alike.includes(pair)))}
      >
        Dismiss
      </Button>
    </div>
  )
}
