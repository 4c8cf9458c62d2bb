import { type ReactNode, useId } from 'react'
import { BellItemRows } from './BellItemRows.tsx'
import type { BellSchedule } from './bellSchedule.ts'
import { SchedulePreview } from './SchedulePreview.tsx'
import { SchoolTimings } from './SchoolTimings.tsx'
import { WorkingDays } from './WorkingDays.tsx'
import './bell-schedule.css'

export interface ScheduleFieldProps {
  value: BellSchedule
  /** Called with the complete new schedule. */
  onChange: (schedule: BellSchedule) => void
}

export function BellScheduleEditor(schedule: ScheduleFieldProps) {
  return (
    <div className="tv-stack tv-stack--loose">
      <p className="tv-schedule-scope">
        <strong>Class override</strong> This class only — overrides the institute default for this timetable
      </p>
      <EditorSection
        title="School timings"
        hint="Defaults for new periods — edit individual times in the bell schedule below"
      >
        <SchoolTimings {...schedule} />
      </EditorSection>
      <EditorSection
        title="Bell schedule"
        hint="Edit each period and break time. Add morning break, lunch, or extra periods."
      >
        <BellItemRows {...schedule} />
      </EditorSection>
      <EditorSection title="Working days" hint="Tap a day to include or exclude it from the schedule">
        <WorkingDays {...schedule} />
      </EditorSection>
      <SchedulePreview schedule={schedule.value} />
    </div>
  )
}

function EditorSection({ title, hint, children }: { title: string; hint: string; children: ReactNode }) {
  const id = useId()
  return (
    <section aria-labelledby={id} className="tv-stack">
      <header>
        <h3 id={id} className="tv-schedule-title">
          {title}
        </h3>
        <p className="tv-muted tv-text-small">{hint}</p>
      </header>
      {children}
    </section>
  )
}
