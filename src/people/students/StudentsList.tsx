import { SearchX } from 'lucide-react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { ListPanel } from '../../shell/kit/ListPanel.tsx'
import { ListSkeleton } from '../../shell/kit/ListSkeleton.tsx'
import { usePhone } from '../../shell/kit/useMediaQuery.ts'
import { StudentCards } from './StudentCards.tsx'
import { StudentsTable } from './StudentsTable.tsx'
import type { StudentPages } from './useStudentPages.ts'

interface StudentsListProps {
  students: StudentPages
  instituteId: Uuid | null
  /** What to say when there is nobody to show. */
  emptyHint: string
}

export function StudentsList({ students, instituteId, emptyHint }: StudentsListProps) {
  const { list, pages, shown, isChanging } = students
  const isPhone = usePhone()
  return (
    <div className="tv-students__list">
      <div inert={isChanging}>
        <ListPanel
          list={list}
          things="students"
          empty={{ icon: <SearchX />, title: 'No students found', hint: emptyHint }}
          onRetry={() => void pages.refetch()}
        >
          {() =>
            // The keys let other rows begin at their top.
            isPhone ? (
              <StudentCards key={list.items[0]?.id} students={students} instituteId={instituteId} />
            ) : (
              <StudentsTable key={shown.rows[0]?.id} rows={shown.rows} instituteId={instituteId} />
            )
          }
        </ListPanel>
      </div>
      {isChanging && (
        <div className="tv-students__changing">
          <ListSkeleton label="Loading students…" />
        </div>
      )}
    </div>
  )
}
