import { Plus } from 'lucide-react'
import { useCallback, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { BackToList } from '../../shell/links/BackToList.tsx'
import { useWriteGuard } from '../../shell/writes/writeGuard.tsx'
import { SectionWeek } from './SectionWeek.tsx'
import { TimetableFrame } from './TimetableFrame.tsx'
import { useSectionTeaching } from './useSectionTeaching.ts'
import { useTimetableSections } from './useTimetableSections.ts'
import type { TimetableCellTarget } from './week.ts'

interface SectionTimetableProps {
  instituteId: Uuid | null
  sectionId: Uuid
  onCreate: () => void
}

export function SectionTimetable({ instituteId, sectionId, onCreate }: SectionTimetableProps) {
  const { guardWriteAction } = useWriteGuard()
  // Request subjects and teachers here, in parallel with the timetable slots, which are shown with their names.
  const teaching = useSectionTeaching(instituteId, sectionId)
  // The timetable is read-only when the year has ended, because the service refuses changes.
  const isOver = useTimetableSections(instituteId).find(({ id }) => id === sectionId)?.isOver ?? false
  /** The period open in the dialog; "next" means the first free one. */
  const [assigning, setAssigning] = useState<TimetableCellTarget | 'next' | null>(null)
  const assign = useCallback(
    (target: TimetableCellTarget | 'next') => guardWriteAction(() => setAssigning(target)),
    [guardWriteAction],
  )
  return (
    <TimetableFrame
      instituteId={instituteId}
      title="Timetable"
      actions={
        <>
          <BackToList to="/timetable">All sections</BackToList>
          {!isOver && (
            <Button type="button" onClick={() => assign('next')}>
              <Plus aria-hidden="true" /> Assign subject
            </Button>
          )}
        </>
      }
    >
      {(timetables) => (
        <SectionWeek
          {...timetables}
          writesEnabled={timetables.writesEnabled && !isOver}
          sectionId={sectionId}
          teaching={teaching}
          assigning={assigning}
          onAssign={assign}
          onAssigned={() => setAssigning(null)}
          onCreate={onCreate}
        />
      )}
    </TimetableFrame>
  )
}
