import type { Uuid } from '../../core/api/wireTypes.ts'
import { type AdmissionListItem, useAdmissionQuery } from '../../data/admissions/admissions.ts'
import { useClassOptions } from '../../data/classes/useClassOptions.ts'
import { NoClassesYetDialog } from '../../people/students/adding/NoClassesYetDialog.tsx'
import { WaitingDialog } from '../../shell/kit/panels/WaitingDialog.tsx'
import { useRecord } from '../../shell/kit/useRecord.ts'
import { ConversionDialog } from './ConversionDialog.tsx'

interface ConvertToStudentDialogProps {
  instituteId: Uuid
  application: AdmissionListItem
  onClose: () => void
}

const TITLE = 'Convert to student'
const TEXTS = { loading: 'Loading the application…', error: 'The application could not be loaded' }

/** Converts an approved applicant to a student. Render it only while it is open. */
export function ConvertToStudentDialog({ instituteId, application, onClose }: ConvertToStudentDialogProps) {
  const classes = useClassOptions(instituteId)
  const detail = useRecord(useAdmissionQuery(instituteId, application.id))
  if (!detail.application || !classes.isLoaded) {
    const retry = () => {
      classes.retry()
      void detail.refetch()
    }
    const hasFailed = classes.hasFailed || (!detail.application && detail.status !== 'loading')
    return (
      <WaitingDialog title={TITLE} size="xl" hasFailed={hasFailed} texts={TEXTS} onRetry={retry} onClose={onClose} />
    )
  }
  // The service enrolls into the active year. Without one, the student would not be in any class.
  if (classes.sectionOptions.length === 0) return <NoClassesYetDialog onClose={onClose} />
  return (
    <ConversionDialog
      instituteId={instituteId}
      application={detail.application}
      classOptions={classes.classOptions}
      onClose={onClose}
    />
  )
}
