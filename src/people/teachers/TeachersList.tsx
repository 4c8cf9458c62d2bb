import { SearchX } from 'lucide-react'
import { CardsSkeleton } from '../../shell/kit/lists/CardsSkeleton.tsx'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import { LoadMore } from '../../shell/kit/lists/LoadMore.tsx'
import { useToast } from '../../shell/toast/useToast.ts'
import { useWriteGuard } from '../../shell/writes/writeGuard.tsx'
import type { OpenTeacher } from './OpenTeacherDialog.tsx'
import { TeacherCard } from './TeacherCard.tsx'
import type { TeacherPages } from './useTeacherPages.ts'

/** Cards visible at once on a desktop screen. */
const FIRST_SCREEN = 20

interface TeachersListProps {
  teachers: TeacherPages
  onOpen: (open: OpenTeacher) => void
  /** Shown when the list is empty. */
  emptyHint: string
}

export function TeachersList({ teachers, onOpen, emptyHint }: TeachersListProps) {
  const { list, readAgain } = teachers
  const toast = useToast()
  const { guardWriteAction } = useWriteGuard()
  return (
    <ListPanel
      list={list}
      things="teachers"
      empty={{ icon: <SearchX />, title: 'No teachers found', hint: emptyHint }}
      skeleton={
        <CardsSkeleton label="Loading teachers…" className="tv-teachers" height="8.125rem" count={FIRST_SCREEN} />
      }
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
                onReset={() => guardWriteAction(() => onOpen({ id: teacher.id, task: 'reset' }))}
              />
            ))}
          </ul>
          {list.pages && <LoadMore pages={list.pages} label="Load more teachers" />}
        </>
      )}
    </ListPanel>
  )
}
