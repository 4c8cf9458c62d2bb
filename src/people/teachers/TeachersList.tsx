import { SearchX } from 'lucide-react'
import { ChangingRows } from '../../shell/kit/ChangingRows.tsx'
import { ListPanel } from '../../shell/kit/ListPanel.tsx'
import { LoadMore } from '../../shell/kit/LoadMore.tsx'
import { useToast } from '../../shell/toast/useToast.ts'
import { useWriteGuard } from '../../shell/writeGuard.tsx'
import type { OpenTeacher } from './OpenTeacherDialog.tsx'
import { TeacherCard } from './TeacherCard.tsx'
import type { TeacherPages } from './useTeacherPages.ts'

/** Cards that a large screen shows at once. */
const FIRST_SCREEN = 24

interface TeachersListProps {
  teachers: TeacherPages
  canWrite: boolean
  onOpen: (open: OpenTeacher) => void
  /** What to say when there is nobody to show. */
  emptyHint: string
}

export function TeachersList({ teachers, canWrite, onOpen, emptyHint }: TeachersListProps) {
  const { list, pages, readAgain } = teachers
  const toast = useToast()
  const { guardWriteAction } = useWriteGuard()
  return (
    <ChangingRows isChanging={pages.isPlaceholderData} label="Loading teachers…">
      <ListPanel
        list={list}
        things="teachers"
        empty={{ icon: <SearchX />, title: 'No teachers found', hint: emptyHint }}
        onRetry={() => void pages.refetch()}
      >
        {(rows) => (
          <>
            <ul className="tv-teachers">
              {rows.map((teacher, index) => (
                <TeacherCard
                  key={teacher.id}
                  teacher={teacher}
                  isFar={index >= FIRST_SCREEN}
                  onOpen={() => onOpen({ id: teacher.id, task: 'view', profileRead: readAgain(teacher.id) })}
                  onMessage={() => toast('Messaging is not available here')}
                  onReset={() => {
                    if (canWrite) guardWriteAction(() => onOpen({ id: teacher.id, task: 'reset' }))
                    else toast('Teacher write failed')
                  }}
                />
              ))}
            </ul>
            <LoadMore pages={pages} label="Load more teachers" />
          </>
        )}
      </ListPanel>
    </ChangingRows>
  )
}
