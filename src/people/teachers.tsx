import { FileUp, UserPlus } from 'lucide-react'
import { useState } from 'react'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { resolveWritesEnabled } from '../core/listState.ts'
import { MODULE_LABELS } from '../core/pageLabels.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { ModuleHero } from '../shell/frame/ModuleHero.tsx'
import { Button } from '../shell/kit/Button.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { type AddressFilters, useAddressFilters } from '../shell/useAddressFilters.ts'
import { useWriteGuard } from '../shell/writeGuard.tsx'
import { lazyImport } from './import/lazyImport.tsx'
import { OnboardTeacherDialog } from './teachers/OnboardTeacherDialog.tsx'
import { type OpenTeacher, OpenTeacherDialog } from './teachers/OpenTeacherDialog.tsx'
import { TeachersList } from './teachers/TeachersList.tsx'
import { TeachersToolbar } from './teachers/TeachersToolbar.tsx'
import { isFiltered, TEACHER_FILTERS, type TeacherPageFilters } from './teachers/teacherFilters.ts'
import { useTeacherPages } from './teachers/useTeacherPages.ts'
import './teachers/teachers.css'

const TeacherImport = lazyImport('Bulk import teachers', () =>
  import('./teachers/TeacherImport.tsx').then((module) => module.TeacherImport),
)

function TeachersPage() {
  const { activeInstituteId } = useInstituteContext()
  const address = useAddressFilters(TEACHER_FILTERS)
  // Another institute starts afresh, with no dialog left open over its rows.
  return <TeacherDirectory key={activeInstituteId} {...address} />
}

function TeacherDirectory({ filters, setFilters }: AddressFilters<TeacherPageFilters>) {
  const institute = useInstituteContext()
  const { guardWriteAction } = useWriteGuard()
  const [adding, setAdding] = useState<'one' | 'many' | null>(null)
  const [open, setOpen] = useState<OpenTeacher | null>(null)
  const canWrite = resolveWritesEnabled(institute)
  const instituteId = canWrite ? institute.activeInstituteId : null
  const teachers = useTeacherPages(filters)
  const subtitle = `${teachers.countText} teachers`

  const openTeacher = teachers.list.items.find(({ id }) => id === open?.id)
  // Deleted, or moved out of the filter. It must not open by itself when it comes back.
  if (open && !openTeacher) setOpen(null)

  return (
    <AppShell
      title="Academic Staff"
      actions={
        canWrite && (
          <>
            <Button type="button" onClick={() => guardWriteAction(() => setAdding('many'))}>
              <FileUp aria-hidden="true" /> Bulk Import
            </Button>
            <Button type="button" variant="primary" onClick={() => guardWriteAction(() => setAdding('one'))}>
              <UserPlus aria-hidden="true" /> Add Teacher
            </Button>
          </>
        )
      }
    >
      <ModuleHero eyebrow="People" title={MODULE_LABELS.teachers} subtitle={subtitle} />
      <Card>
        <TeachersToolbar filters={filters} onFilter={setFilters} />
        <TeachersList
          teachers={teachers}
          canWrite={canWrite}
          onOpen={setOpen}
          emptyHint={isFiltered(filters) ? 'Try another search or status filter.' : 'No teachers yet'}
        />
      </Card>
      {open && openTeacher && (
        <OpenTeacherDialog
          open={open}
          teacher={openTeacher}
          canWrite={canWrite}
          onKnown={teachers.keep}
          onChange={setOpen}
        />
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
}

export { TeachersPage as component }
