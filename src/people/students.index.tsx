import { lazy, Suspense, useState } from 'react'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { resolveWritesEnabled } from '../core/listState.ts'
import { MODULE_LABELS } from '../core/pageLabels.ts'
import { classFilterChoices } from '../data/classFilters.ts'
import { classSectionFilterLabel } from '../data/gradeKeys.ts'
import { useClassOptions } from '../data/useClassOptions.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { ModuleHero } from '../shell/frame/ModuleHero.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { Modal } from '../shell/kit/Modal.tsx'
import { LoadingPlaceholder } from '../shell/LoadingPlaceholder.tsx'
import { useToast } from '../shell/toast/useToast.ts'
import { useAddressFilters } from '../shell/useAddressFilters.ts'
import { StudentFiltersPanel } from './students/StudentFiltersPanel.tsx'
import { StudentsActions, StudentsMobileActions } from './students/StudentsActions.tsx'
import { StudentsList } from './students/StudentsList.tsx'
import { StudentsPager } from './students/StudentsPager.tsx'
import { StudentsToolbar } from './students/StudentsToolbar.tsx'
import { isFiltered, STUDENT_FILTERS, type StudentPageFilters } from './students/studentFilters.ts'
import { useStudentPages } from './students/useStudentPages.ts'

const AddStudentDialog = lazy(() =>
  import('./AddStudentDialog.tsx').then((module) => ({ default: module.AddStudentDialog })),
)
const StudentImport = lazy(() =>
  import('./import/StudentImport.tsx').then((module) => ({ default: module.StudentImport })),
)

function StudentsPage() {
  const { activeInstituteId } = useInstituteContext()
  const address = useAddressFilters(STUDENT_FILTERS)
  // Another institute starts afresh, with no dialog left open over its rows.
  return <StudentDirectory key={activeInstituteId} {...address} />
}

interface StudentDirectoryProps {
  filters: StudentPageFilters
  setFilters: (changes: Partial<StudentPageFilters>) => void
}

function StudentDirectory({ filters, setFilters }: StudentDirectoryProps) {
  const institute = useInstituteContext()
  const toast = useToast()
  const [dialog, setDialog] = useState<'add' | 'import' | null>(null)
  const [showsPanel, setShowsPanel] = useState(false)
  const instituteId = resolveWritesEnabled(true, institute) ? institute.activeInstituteId : null
  const { classOptions, isLoaded } = useClassOptions(instituteId)
  const students = useStudentPages(filters)

  const lacksClasses = isLoaded && classOptions.every(({ sections }) => sections.length === 0)
  const choices = classFilterChoices(classOptions)
  const filterLabel = classSectionFilterLabel(filters.class, filters.section, 'all', choices)
  const subtitle = `${students.countText} students · ${filterLabel}`
  const onFilter = (changes: Partial<StudentPageFilters>) => setFilters({ page: STUDENT_FILTERS.page, ...changes })

  function emptyHint() {
    if (lacksClasses) {
      return 'Setup first: academic year → class + section, then add students from here or the checklist.'
    }
    if (isFiltered(filters)) return `No students in ${filterLabel}. Try another class, section, or search term.`
    return 'No students yet'
  }

  const actions = {
    students,
    onAdd() {
      if (lacksClasses) toast('Create an academic year and a class with a section before adding students')
      setDialog('add')
    },
    onImport: () => setDialog('import'),
    onToggleFilters: () => setShowsPanel(!showsPanel),
    showsFilters: showsPanel,
  }

  return (
    <AppShell
      title={MODULE_LABELS.students}
      actions={instituteId && <StudentsActions {...actions} />}
      mobileActions={instituteId && <StudentsMobileActions {...actions} />}
    >
      <ModuleHero eyebrow="People" title={MODULE_LABELS.students} subtitle={subtitle} />
      <Card>
        {instituteId && <StudentsToolbar filters={filters} onFilter={onFilter} classOptions={classOptions} />}
        {instituteId && showsPanel && <StudentFiltersPanel filters={filters} onFilter={onFilter} />}
        <StudentsList students={students} instituteId={instituteId} emptyHint={emptyHint()} />
        {(students.list.status === 'ready' || students.list.status === 'empty') && (
          <StudentsPager
            students={students}
            filterLabel={filters.class === 'all' && filters.section === 'all' ? null : filterLabel}
            onShow={(index) => setFilters({ page: String(index + 1) })}
          />
        )}
      </Card>
      {instituteId && dialog === 'add' && (
        <Suspense>
          <AddStudentDialog instituteId={instituteId} onClose={() => setDialog(null)} />
        </Suspense>
      )}
      {instituteId && dialog === 'import' && (
        <Suspense
          fallback={
            <Modal open title="Bulk import students" size="xl" onClose={() => setDialog(null)}>
              <LoadingPlaceholder label="Loading import…" />
            </Modal>
          }
        >
          <StudentImport instituteId={instituteId} onClose={() => setDialog(null)} />
        </Suspense>
      )}
    </AppShell>
  )
}

export { StudentsPage as component }
