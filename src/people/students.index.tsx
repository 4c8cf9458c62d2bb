import { useState } from 'react'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { resolveWritesEnabled } from '../core/listState.ts'
import { MODULE_LABELS } from '../core/pageLabels.ts'
import { classFilterChoices } from '../data/classFilters.ts'
import { classSectionFilterLabel } from '../data/gradeKeys.ts'
import { useClassOptions } from '../data/useClassOptions.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { ModuleHero } from '../shell/frame/ModuleHero.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { useFiltersMenu } from '../shell/kit/useFiltersMenu.ts'
import { useToast } from '../shell/toast/useToast.ts'
import { type AddressFilters, useAddressFilters } from '../shell/useAddressFilters.ts'
import { useWriteGuard } from '../shell/writeGuard.tsx'
import { lazyImport } from './import/lazyImport.tsx'
import { AddStudentDialog } from './students/adding/AddStudentDialog.tsx'
import { StudentsActions, StudentsMobileActions } from './students/StudentsActions.tsx'
import { StudentsList } from './students/StudentsList.tsx'
import { StudentsPager } from './students/StudentsPager.tsx'
import { StudentsToolbar } from './students/StudentsToolbar.tsx'
import { isFiltered, STUDENT_FILTERS, type StudentPageFilters } from './students/studentFilters.ts'
import { useStudentPages } from './students/useStudentPages.ts'
import './students/students.css'

const StudentImport = lazyImport('Bulk import students', () =>
  import('./students/importing/StudentImport.tsx').then((module) => module.StudentImport),
)

function StudentsPage() {
  const { activeInstituteId } = useInstituteContext()
  const address = useAddressFilters(STUDENT_FILTERS)
  // Another institute starts afresh, with no dialog left open over its rows.
  return <StudentDirectory key={activeInstituteId} {...address} />
}

function StudentDirectory({ filters, setFilters }: AddressFilters<StudentPageFilters>) {
  const institute = useInstituteContext()
  const toast = useToast()
  const { guardWriteAction } = useWriteGuard()
  const [adding, setAdding] = useState<'one' | 'many' | null>(null)
  const filtersMenu = useFiltersMenu()
  const canWrite = resolveWritesEnabled(institute)
  const instituteId = canWrite ? institute.activeInstituteId : null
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
    onAdd: () =>
      guardWriteAction(() => {
        if (lacksClasses) toast('Create an academic year and a class with a section before adding students')
        setAdding('one')
      }),
    onImport: () => guardWriteAction(() => setAdding('many')),
    filtersMenu,
  }

  return (
    <AppShell
      title={MODULE_LABELS.students}
      actions={canWrite && <StudentsActions {...actions} />}
      mobileActions={canWrite && <StudentsMobileActions {...actions} />}
    >
      <ModuleHero eyebrow="People" title={MODULE_LABELS.students} subtitle={subtitle} />
      <Card>
        {canWrite && (
          <StudentsToolbar
            filters={filters}
            onFilter={onFilter}
            classOptions={classOptions}
            filtersMenu={filtersMenu}
          />
        )}
        <StudentsList students={students} canWrite={canWrite} emptyHint={emptyHint()} />
        {(students.list.status === 'ready' || students.list.status === 'empty') && (
          <StudentsPager
            students={students}
            filterLabel={filters.class === 'all' && filters.section === 'all' ? null : filterLabel}
            onShow={(index) => setFilters({ page: String(index + 1) })}
          />
        )}
      </Card>
      {instituteId && adding === 'one' && (
        <AddStudentDialog instituteId={instituteId} onClose={() => setAdding(null)} />
      )}
      {instituteId && adding === 'many' && <StudentImport instituteId={instituteId} onClose={() => setAdding(null)} />}
    </AppShell>
  )
}

export { StudentsPage as component }
