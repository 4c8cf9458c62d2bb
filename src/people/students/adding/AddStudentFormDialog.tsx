import { useQueryClient } from '@tanstack/react-query'
import { UserPlus, Users } from 'lucide-react'
import { useState } from 'react'
import type { Uuid } from '../../../core/api/wireTypes.ts'
import { useClosedYearRefusal } from '../../../data/academics/useClosedYearRefusal.ts'
import {
  type ClassOption,
  type ClassSectionOption,
  resolveClassSectionSelection,
} from '../../../data/classes/classOptions.ts'
import { FormDialog } from '../../../shell/form/FormDialog.tsx'
import { useCreateMemory } from '../../../shell/form/useCreateMemory.ts'
import { useForm } from '../../../shell/form/useForm.ts'
import { Button } from '../../../shell/kit/Button.tsx'
import { endDoubleClick } from '../../../shell/kit/panels/doubleClick.ts'
import { useToast } from '../../../shell/toast/useToast.ts'
import { rollNoRefusal } from '../../enrollments/roster.ts'
import { useSeats } from '../../enrollments/useSeats.ts'
import { createAndEnrollStudent, showNewStudent } from './addStudent.ts'
import {
  type AddStudentForm,
  BLANK_STUDENT_FORM,
  siblingForm,
  studentErrors,
  withKnownPlace,
  withPlace,
} from './addStudentForm.ts'
import { NewStudentFields } from './NewStudentFields.tsx'
import { NewStudentParentFields } from './NewStudentParentFields.tsx'

export interface AddStudentFormDialogProps {
  instituteId: Uuid
  classOptions: ClassOption[]
  sectionOptions: ClassSectionOption[]
  onClose: () => void
}

export function AddStudentFormDialog({
  instituteId,
  classOptions,
  sectionOptions,
  onClose,
}: AddStudentFormDialogProps) {
  const cache = useQueryClient()
  const refuseClosedYear = useClosedYearRefusal(instituteId)
  const toast = useToast()
  // Choose the first class only once. If the next academic year begins while the form is open, its first class may be
  // another one, so the user has to choose again.
  const [blank, setBlank] = useState(() => withPlace(BLANK_STUDENT_FORM, classOptions))
  const [siblings, setSiblings] = useState(0)

  const keptAs = `student ${instituteId}`
  const memory = useCreateMemory(keptAs)
  const seats = useSeats(instituteId, sectionOptions[0]?.academicYearId)
  // An earlier attempt may have enrolled the student, whose own number is not taken.
  const seatsOfOthers = seats.filter(({ studentId }) => studentId !== memory.attempt?.made?.id)

  function errorsOf(student: AddStudentForm) {
    const errors = studentErrors(withKnownPlace(student, classOptions))
    const { section: sectionId, rollNo } = student
    return { ...errors, rollNo: errors.rollNo || rollNoRefusal(seatsOfOthers, { sectionId, rollNo }) }
  }

  async function send(student: AddStudentForm) {
    const { className: classValue, section: sectionValue } = student
    const place = resolveClassSectionSelection({ classValue, sectionValue, classOptions, sectionOptions })
    if (!place) throw new Error('Create an active academic year, then a class with a section, before adding students')
    await refuseClosedYear(place.academicYearId)
    const added = await createAndEnrollStudent(instituteId, { form: student, place, memory })
    showNewStudent(cache, instituteId, added.student)
    if (!added.isPlaced) toast(added.text, 'error')
    return added
  }

  const form = useForm({
    blank,
    keptAs,
    // The first class, and the parent of a sibling.
    keepsStart: true,
    memory,
    rules: errorsOf,
    send,
    changes: ['students'],
    done: ({ text, isPlaced }) => (isPlaced ? text : null),
    failed: 'Failed to create student',
    onClose,
  })

  function goOnWithSibling() {
    endDoubleClick()
    setBlank(withPlace(siblingForm(form.values), classOptions))
    setSiblings(siblings + 1)
  }

  return (
    <FormDialog
      form={form}
      size="xl"
      title="Add student"
      subtitle="Creates student, parent, and parent↔child link. Same parent phone links siblings."
      extraAction={
        <Button type="button" disabled={form.busy} onClick={() => form.save(goOnWithSibling)}>
          <Users aria-hidden="true" /> Save & Add Sibling
        </Button>
      }
      submitLabel={
        <>
          <UserPlus aria-hidden="true" /> Create Student
        </>
      }
    >
      <NewStudentFields
        // Remount for the next sibling, so that the first field gets the focus.
        key={siblings}
        instituteId={instituteId}
        classOptions={classOptions}
        form={form}
      />
      <NewStudentParentFields instituteId={instituteId} form={form} />
    </FormDialog>
  )
}
