import { useState } from 'react'
import { counted } from '../core/format/counted.ts'
import { isListKnown } from '../core/listState.ts'
import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import { classFilterChoices } from '../data/classes/classFilters.ts'
import { classSectionFilterLabel } from '../data/classes/gradeKeys.ts'
import { useClassOptions } from '../data/classes/useClassOptions.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { useFiltersMenu } from '../shell/kit/filters/useFiltersMenu.ts'
import { useToast } from '../shell/toast/useToast.ts'
import { lazyImport } from './import/lazyImport.tsx'
import { AddStudentDialog } from './students/adding/AddStudentDialog.tsx'
import { StudentsActions, StudentsMobileActions } from './students/StudentsActions.tsx'
import { StudentsList } from './students/StudentsList.tsx'
import { StudentsPager } from './students/StudentsPager.tsx'
import { StudentsToolbar } from './students/StudentsToolbar.tsx'
import { STUDENT_FILTERS, type StudentPageFilters } from './students/studentFilters.ts'
import { useStudentPages } from './students/useStudentPages.ts'
import './students/students.css'

const StudentImport = lazyImport('Bulk import students', () =>
  import('./students/importing/StudentImport.tsx').then((module) => module.StudentImport),
)

export const component = institutePage(STUDENT_FILTERS, function StudentsPage(page) {
  const { instituteId, filters, setFilters, isFiltered } = page
  const toast = useToast()
  const [adding, setAdding] = useState<'one' | 'many' | null>(null)
  const filtersMenu = useFiltersMenu()
  const { classOptions, isLoaded } = useClassOptions(instituteId)
  const students = useStudentPages(instituteId, filters)

  const lacksClasses = isLoaded && classOptions.every(({ sections }) => sections.length === 0)
  const choices = classFilterChoices(classOptions)
  const filterLabel = classSectionFilterLabel(filters.class, filters.section, 'all', choices)
  const subtitle = `${counted(students.countText, 'student')} · ${filterLabel}`
  const onFilter = (changes: Partial<StudentPageFilters>) => setFilters({ page: STUDENT_FILTERS.page, ...changes })

  function emptyHint() {
    if (lacksClasses) {
      return 'Setup first: academic year → class + section, then add students from here or the checklist.'
    }
    if (isFiltered) return `No students in ${filterLabel}. Try another class, section, or search term.`
    return 'No students yet. Add the first one, or import the whole list.'
  }

  const actions = {
    students,
    onAdd: () => {
      if (lacksClasses) toast('Create an academic year and a class with a section before adding students')
      setAdding('one')
    },
    onImport: () => setAdding('many'),
    filtersMenu,
  }

  return (
    <AppShell
      eyebrow="People"
      title={MODULE_LABELS.students}
      subtitle={subtitle}
      actions={instituteId && <StudentsActions {...actions} />}
      mobileActions={instituteId && <StudentsMobileActions {...actions} />}
    >
      <Card>
        {instituteId && (
          <StudentsToolbar
            filters={filters}
            onFilter={onFilter}
            classOptions={classOptions}
            filtersMenu={filtersMenu}
          />
        )}
        <StudentsList students={students} emptyHint={emptyHint()} />
        {isListKnown(students.list) && (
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
})
