import { FileUp, UserPlus } from 'lucide-react'
import { useState } from 'react'
import { counted } from '../core/format/counted.ts'
import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { WriteButton } from '../shell/writes/WriteButton.tsx'
import { lazyImport } from './import/lazyImport.tsx'
import { OnboardTeacherDialog } from './teachers/OnboardTeacherDialog.tsx'
import { type OpenTeacher, OpenTeacherDialog } from './teachers/OpenTeacherDialog.tsx'
import { TeachersList } from './teachers/TeachersList.tsx'
import { TeachersToolbar } from './teachers/TeachersToolbar.tsx'
import { TEACHER_FILTERS } from './teachers/teacherFilters.ts'
import { useTeacherPages } from './teachers/useTeacherPages.ts'
import './teachers/teachers.css'

const TeacherImport = lazyImport('Bulk import teachers', () =>
  import('./teachers/TeacherImport.tsx').then((module) => module.TeacherImport),
)

export const component = institutePage(TEACHER_FILTERS, function TeachersPage(page) {
  const { instituteId, filters, setFilters, isFiltered } = page
  const [adding, setAdding] = useState<'one' | 'many' | null>(null)
  const [open, setOpen] = useState<OpenTeacher | null>(null)
  const teachers = useTeacherPages(instituteId, filters)

  const listed = teachers.list.items.find(({ id }) => id === open?.id)
  /**
   * The last known record of the edited teacher. It keeps the form open if a colleague deletes the teacher, or if
   * the teacher no longer passes the filters.
   */
  const [edited, setEdited] = useState(listed)
  if (open?.task === 'edit' && listed && listed !== edited) setEdited(listed)
  const openTeacher = listed ?? (open?.task === 'edit' && open.id === edited?.id ? edited : undefined)
  // Close the dialog of a teacher who is no longer listed, or it would reopen when the teacher returns to the list.
  if (open && !openTeacher) setOpen(null)

  return (
    <AppShell
      eyebrow="People"
      title={MODULE_LABELS.teachers}
      subtitle={counted(teachers.list.countText, 'teacher')}
      actions={
        instituteId && (
          <>
            <WriteButton onClick={() => setAdding('many')}>
              <FileUp aria-hidden="true" /> Bulk Import
            </WriteButton>
            <WriteButton variant="primary" onClick={() => setAdding('one')}>
              <UserPlus aria-hidden="true" /> Add Teacher
            </WriteButton>
          </>
        )
      }
    >
      <Card>
        <TeachersToolbar filters={filters} onFilter={setFilters} />
        <TeachersList
          teachers={teachers}
          onOpen={setOpen}
          emptyHint={
            isFiltered
              ? 'Try another search or status filter.'
              : 'No teachers yet. Add the first one, or import the whole list.'
          }
        />
      </Card>
      {open && openTeacher && (
        <OpenTeacherDialog open={open} teacher={openTeacher} onKnown={teachers.keep} onChange={setOpen} />
      )}
      {instituteId && adding === 'one' && (
        <OnboardTeacherDialog instituteId={instituteId} onClose={() => setAdding(null)} />
      )}
      {instituteId && adding === 'many' && (
        <TeacherImport
          instituteId={instituteId}
          phonesInUse={teachers.list.items.map(({ phone }) => phone)}
          onClose={() => setAdding(null)}
        />
      )}
    </AppShell>
  )
})
