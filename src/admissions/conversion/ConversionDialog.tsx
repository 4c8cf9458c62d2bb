import { useQueryClient } from '@tanstack/react-query'
import { UserPlus } from 'lucide-react'
import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useClosedYearRefusal } from '../../data/academics/useClosedYearRefusal.ts'
import { type AdmissionDetailItem, admissionsQuery, getAdmissionApplication } from '../../data/admissions/admissions.ts'
import type { ClassOption } from '../../data/classes/classOptions.ts'
import { showRow } from '../../data/showRow.ts'
import { rollNoRefusal } from '../../people/enrollments/roster.ts'
import { useSeats } from '../../people/enrollments/useSeats.ts'
import { withKnownPlace } from '../../people/students/adding/addStudentForm.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { ApplicationDocuments } from '../applications/ApplicationDocuments.tsx'
import { convertAdmissionToStudent } from '../applications/applicationWrites.ts'
import { ConversionFields } from './ConversionFields.tsx'
import { ConversionParentFields } from './ConversionParentFields.tsx'
import { type ConversionForm, conversionErrors, conversionForm } from './conversionForm.ts'
import { KnownStudent } from './KnownStudent.tsx'

interface ConversionDialogProps {
  instituteId: Uuid
  application: AdmissionDetailItem
  classOptions: ClassOption[]
  onClose: () => void
}

const alreadyStudent = ({ student }: AdmissionDetailItem) => `${student.name} is already a student.`

/**
 * Fails if a colleague has already converted the applicant, because the student would stay in the class chosen then.
 */
async function refuseSecond(application: AdmissionDetailItem) {
  const newest = await getAdmissionApplication(application.id).catch(() => null)
  if (newest?.convertedStudentId) throw new Error(alreadyStudent(application))
}

export function ConversionDialog({ instituteId, application, classOptions, onClose }: ConversionDialogProps) {
  const cache = useQueryClient()
  const refuseClosedYear = useClosedYearRefusal(instituteId)
  // Choose the class only once. If the next academic year begins while the form is open, it may lack this class, so the
  // user has to choose again.
  const [firstOptions] = useState(classOptions)
  const seats = useSeats(instituteId, classOptions[0]?.academicYearId)

  function errorsOf(values: ConversionForm) {
    const { section: sectionId, rollNo } = values
    return {
      ...conversionErrors(withKnownPlace(values, classOptions)),
      rollNo: rollNo.trim() && rollNoRefusal(seats, { sectionId, rollNo }),
    }
  }

  async function send({ className, section, gender, ...student }: ConversionForm) {
    const level = classOptions.find(({ value }) => value === className)!
    const place = level.sections.find(({ value }) => value === section)!
    await refuseSecond(application)
    await refuseClosedYear(place.academicYearId)
    const created = await convertAdmissionToStudent(application.id, {
      ...student,
      gender: gender || 'prefer_not_to_say',
      classLabel: level.label,
      sectionLabel: place.name,
    })
    showRow(cache, admissionsQuery(instituteId), application.id, { convertedStudentId: created.studentId })
    return created
  }

  const form = useForm({
    blank: conversionForm(application, firstOptions),
    rules: errorsOf,
    send,
    changes: ['admissions', 'students'],
    done: ({ parentId }) => `Student enrolled${parentId ? ' · Parent Harbelle account ready' : ''}`,
    failed: 'Failed to convert application',
    refreshAfterFailure: true,
    onClose,
  })

  return (
    <FormDialog
      form={form}
      size="xl"
      refusal={application.convertedStudentId !== null && alreadyStudent(application)}
      title="Convert to student"
      subtitle={`${application.student.name} · details filled from the application — edit anything missing`}
      submitLabel={
        <>
          <UserPlus aria-hidden="true" /> Create student
        </>
      }
    >
      <ConversionFields instituteId={instituteId} application={application} classOptions={classOptions} form={form} />
      {application.convertedStudentId === null && (
        <KnownStudent instituteId={instituteId} name={application.student.name} dateOfBirth={form.values.dateOfBirth} />
      )}
      <ConversionParentFields form={form} />
      <ApplicationDocuments instituteId={instituteId} applicationId={application.id} mayReview={false} />
    </FormDialog>
  )
}
