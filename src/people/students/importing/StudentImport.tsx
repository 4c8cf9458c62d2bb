import { useMemo, useState } from 'react'
import type { Uuid } from '../../../core/api/wireTypes.ts'
import { useClosedYearRefusal } from '../../../data/academics/useClosedYearRefusal.ts'
import { useCatalogClassesQuery } from '../../../data/classes/classes.ts'
import { buildClassOptions, type ClassOption } from '../../../data/classes/classOptions.ts'
import { useClassOptions } from '../../../data/classes/useClassOptions.ts'
import { ImportIssuesDialog } from '../../import/ImportIssuesDialog.tsx'
import { StudentBulkImportDialog } from '../../import/StudentBulkImportDialog.tsx'
import type { StudentImportRow } from '../../import/studentRows.ts'
import { useImportRun } from '../../import/useImportRun.ts'
import { ClassesWaitingDialog } from '../ClassesWaitingDialog.tsx'
import { importStudents, importSummary } from './importStudents.ts'
import { useParentNames } from './useParentNames.ts'
import { usePlaceChecks } from './usePlaceChecks.ts'

interface StudentImportProps {
  instituteId: Uuid
  onClose: () => void
}

const importOptions = (options: ClassOption[]) =>
  options.map(({ label, sections }) => ({
    classLabel: label,
    sectionLabels: sections.map((section) => section.label),
  }))

/** The complete import of students: the dialog and the run that applies its rows. */
export function StudentImport({ instituteId, onClose }: StudentImportProps) {
  const refuseClosedYear = useClosedYearRefusal(instituteId)
  const options = useClassOptions(instituteId)
  const { data: catalogue } = useCatalogClassesQuery(instituteId)
  const classOptions = useMemo(() => importOptions(options.classOptions), [options.classOptions])
  const earlierClasses = useMemo(
    () => (catalogue ? importOptions(buildClassOptions({ ...catalogue, activeAcademicYearId: null })) : []),
    [catalogue],
  )
  const { yearId, ...placeChecks } = usePlaceChecks(instituteId)
  const [hasFile, setHasFile] = useState(false)
  const parentNames = useParentNames(instituteId, hasFile)
  const { dialog, issues } = useImportRun({
    async apply(rows: StudentImportRow[], onProgress) {
      // In another year, the import could create classes that the check has not announced.
      await refuseClosedYear(yearId, 'Check the file again, then import it.')
      return importStudents(rows, instituteId, onProgress)
    },
    summarize: importSummary,
    changes: ['students', 'classes'],
    onClose,
  })
  if (issues) return <ImportIssuesDialog issues={issues} onClose={onClose} />
  if (!options.isLoaded) {
    return <ClassesWaitingDialog title="Bulk import students" options={options} onClose={onClose} />
  }
  return (
    <StudentBulkImportDialog
      {...dialog}
      classOptions={classOptions}
      earlierClasses={earlierClasses}
      placeChecks={placeChecks}
      parentNames={parentNames}
      onFile={() => setHasFile(true)}
    />
  )
}
