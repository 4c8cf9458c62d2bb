import { SearchX } from 'lucide-react'
import { ChangingRows } from '../../shell/kit/ChangingRows.tsx'
import { ListPanel } from '../../shell/kit/ListPanel.tsx'
import { usePhone } from '../../shell/kit/useMediaQuery.ts'
import { StudentCards } from './StudentCards.tsx'
import { StudentsTable } from './StudentsTable.tsx'
import type { StudentPages } from './useStudentPages.ts'

interface StudentsListProps {
  students: StudentPages
  canWrite: boolean
  /** What to say when there is nobody to show. */
  emptyHint: string
}

export function StudentsList({ students, canWrite, emptyHint }: StudentsListProps) {
  const { list, pages, shown } = students
  const isPhone = usePhone()
  return (
    <ChangingRows isChanging={pages.isPlaceholderData} label="Loading students…">
      <ListPanel
        list={list}
        things="students"
        empty={{ icon: <SearchX />, title: 'No students found', hint: emptyHint }}
        onRetry={() => void pages.refetch()}
      >
        {() =>
          // The keys let other rows begin at their top.
          isPhone ? (
            <StudentCards key={list.items[0]?.id} students={students} canWrite={canWrite} />
          ) : (
            <StudentsTable key={shown.rows[0]?.id} rows={shown.rows} canWrite={canWrite} />
          )
        }
      </ListPanel>
    </ChangingRows>
  )
}
