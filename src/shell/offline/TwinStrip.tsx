import { CircleAlert } from 'lucide-react'
import { useEffect, useState } from 'react'
import { setTwinHandler } from '../../core/api/admin.ts'
import { subjectOfWrite } from '../../core/offline/waitingNames.ts'
import { Button } from '../kit/Button.tsx'

/** Names the new records that a browser has sent twice, until somebody has seen to them. */
export function TwinStrip() {
  const [subjects, setSubjects] = useState<string[]>([])
  useEffect(() => {
    setTwinHandler(({ path, body }) => {
      const subject = subjectOfWrite(path, body) ?? 'a new record'
      setSubjects((others) => [...others, subject])
    })
    return () => setTwinHandler(null)
  }, [])
  if (subjects.length === 0) return null
  return (
    <div className="tv-status-strip tv-status-strip--warning" role="status" aria-live="polite">
      <CircleAlert className="tv-status-strip__icon" aria-hidden="true" />
      <p className="tv-status-strip__text">
        <strong>Saved twice: {subjects.join(', ')}.</strong>{' '}
        <span>A weak connection can do that. Delete one of the two.</span>
      </p>
      <Button type="button" size="sm" onClick={() => setSubjects([])}>
        Dismiss
      </Button>
    </div>
  )
}
