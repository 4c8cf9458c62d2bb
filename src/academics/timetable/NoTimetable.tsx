import { CalendarDays, Plus } from 'lucide-react'
import { Button } from '../../shell/kit/Button.tsx'
import { EmptyState } from '../../shell/kit/EmptyState.tsx'

interface NoTimetableProps {
  title: string
  /** Separate texts for users who can create a timetable and for those who can only view it. */
  hints: { writer: string; reader: string }
  writesEnabled: boolean
  onCreate: () => void
}

export function NoTimetable({ title, hints, writesEnabled, onCreate }: NoTimetableProps) {
  if (!writesEnabled) return <EmptyState icon={<CalendarDays />} title={title} hint={hints.reader} />
  return (
    <EmptyState
      icon={<CalendarDays />}
      title={title}
      hint={hints.writer}
      action={
        <Button type="button" variant="primary" onClick={onCreate}>
          <Plus aria-hidden="true" /> Create timetable
        </Button>
      }
    />
  )
}
