import { FileUp, SearchX, UserPlus } from 'lucide-react'
import { lazy, Suspense, useState } from 'react'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { resolveWritesEnabled } from '../core/listState.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { ModuleHero } from '../shell/frame/ModuleHero.tsx'
import { Button } from '../shell/kit/Button.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { ListPanel } from '../shell/kit/ListPanel.tsx'
import { LoadMore } from '../shell/kit/LoadMore.tsx'
import { LoadingPlaceholder } from '../shell/LoadingPlaceholder.tsx'
import { useToast } from '../shell/toast/useToast.ts'
import { useAddressFilters } from '../shell/useAddressFilters.ts'
import { BLANK_ONBOARDING_FORM, type OnboardingForm } from './teachers/onboarding.ts'
import { type OpenTeacher, OpenTeacherDialog } from './teachers/OpenTeacherDialog.tsx'
import { TeacherCard } from './teachers/TeacherCard.tsx'
import { TeacherToolbar } from './teachers/TeacherToolbar.tsx'
import { TEACHER_FILTERS, type TeacherPageFilters, useTeacherList } from './teachers/useTeacherList.ts'

const OnboardTeacherDialog = lazy(() =>
  import('./teachers/OnboardTeacherDialog.tsx').then((module) => ({ default: module.OnboardTeacherDialog })),
)
const TeacherImport = lazy(() =>
  import('./teachers/TeacherImport.tsx').then((module) => ({ default: module.TeacherImport })),
)

function TeachersPage() {
  const { activeInstituteId } = useInstituteContext()
  const address = useAddressFilters(TEACHER_FILTERS)
  const [newTeacher, setNewTeacher] = useState(BLANK_ONBOARDING_FORM)
  // Another institute starts afresh, but for what somebody has typed about a new teacher.
  return <TeacherDirectory key={activeInstituteId} {...address} newTeacher={newTeacher} onNewTeacher={setNewTeacher} />
}

interface TeacherDirectoryProps {
  filters: TeacherPageFilters
  setFilters: (changes: Partial<TeacherPageFilters>) => void
  newTeacher: OnboardingForm
  onNewTeacher: (form: OnboardingForm) => void
}

function TeacherDirectory({ filters, setFilters, newTeacher, onNewTeacher }: TeacherDirectoryProps) {
  const institute = useInstituteContext()
  const toast = useToast()
  const teachers = useTeacherList(filters)
  const [adding, setAdding] = useState<'one' | 'many' | null>(null)
  const [open, setOpen] = useState<OpenTeacher | null>(null)
  const instituteId = resolveWritesEnabled(true, institute) ? institute.activeInstituteId : null
  const { list, pages, countText } = teachers

  const openTeacher = list.items.find(({ id }) => id === open?.id)
  // Deleted, or moved out of the filter. It must not open by itself when it comes back.
  if (open && !openTeacher) setOpen(null)

  return (
    <AppShell
      title="Academic Staff"
      subtitle={countText}
      actions={
        instituteId && (
          <>
            <Button type="button" onClick={() => setAdding('many')}>
              <FileUp aria-hidden /> Bulk Import
            </Button>
            <Button type="button" variant="primary" onClick={() => setAdding('one')}>
              <UserPlus aria-hidden /> Add Teacher
            </Button>
          </>
        )
      }
    >
      <ModuleHero eyebrow="People" title="Teachers" subtitle={countText} />
      <Card>
        <TeacherToolbar filters={filters} onFilter={setFilters} />
        <ListPanel
          list={list}
          things="teachers"
          empty={{ icon: <SearchX />, title: 'No teachers found', hint: 'Try another search or status filter.' }}
          onRetry={() => void pages.refetch()}
        >
          {(rows) => (
            <ul className="tv-teachers" inert={teachers.isChanging}>
              {rows.map((teacher) => (
                <TeacherCard
                  key={teacher.id}
                  teacher={teacher}
                  onOpen={() => setOpen({ id: teacher.id, task: 'view', profileRead: teachers.readAgain(teacher.id) })}
                  onMessage={() => toast('Messaging is not available here')}
                  onReset={() => {
                    if (instituteId) setOpen({ id: teacher.id, task: 'reset' })
                    else toast('Teacher write failed')
                  }}
                />
              ))}
            </ul>
          )}
        </ListPanel>
        <LoadMore pages={pages} label="Load more teachers" />
      </Card>
      {open && openTeacher && (
        <OpenTeacherDialog
          open={open}
          teacher={openTeacher}
          canWrite={instituteId !== null}
          onKnown={teachers.keep}
          onChange={setOpen}
        />
      )}
      {instituteId && adding === 'one' && (
        <Suspense>
          <OnboardTeacherDialog
            instituteId={instituteId}
            form={newTeacher}
            onChange={onNewTeacher}
            onClose={() => setAdding(null)}
          />
        </Suspense>
      )}
      {instituteId && adding === 'many' && (
        <Suspense fallback={<LoadingPlaceholder label="Loading import…" />}>
          <TeacherImport
            instituteId={instituteId}
            phonesInUse={list.items.map(({ phone }) => phone)}
            onClose={() => setAdding(null)}
          />
        </Suspense>
      )}
    </AppShell>
  )
}

export { TeachersPage as component }
