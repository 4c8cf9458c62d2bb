import { UserPlus, Users } from 'lucide-react'
import { type Dispatch, type FormEvent, type SetStateAction, useId, useState } from 'react'
import type { Uuid } from '../../../core/api/wireTypes.ts'
import { type ClassOption, type ClassSectionOption, resolveClassSectionSelection } from '../../../data/classOptions.ts'
import { Button } from '../../../shell/kit/Button.tsx'
import { bringIntoView } from '../../../shell/kit/bringIntoView.ts'
import { endDoubleClick } from '../../../shell/kit/doubleClick.ts'
import { Modal } from '../../../shell/kit/Modal.tsx'
import { useToast } from '../../../shell/toast/useToast.ts'
import { useAddStudent } from './addStudent.ts'
import {
  type AddStudentForm,
  BLANK_STUDENT_FORM,
  siblingForm,
  validateStudentForm,
  withPlace,
} from './addStudentForm.ts'
import { NewStudentFields } from './NewStudentFields.tsx'
import { NewStudentParentFields } from './NewStudentParentFields.tsx'

export interface AddStudentFormDialogProps {
  instituteId: Uuid
  /** Kept by the page: a press beside the dialog must not cost what has been typed. */
  form: AddStudentForm
  setForm: Dispatch<SetStateAction<AddStudentForm>>
  classOptions: ClassOption[]
  sectionOptions: ClassSectionOption[]
  onClose: () => void
}

export function AddStudentFormDialog({
  instituteId,
  form: entered,
  setForm,
  classOptions,
  sectionOptions,
  onClose,
}: AddStudentFormDialogProps) {
  const formId = useId()
  const toast = useToast()
  const save = useAddStudent(instituteId)
  /** From the first one on, the form says what is still missing. */
  const [attempts, setAttempts] = useState(0)
  const [isSaving, setIsSaving] = useState(false)
  const [siblings, setSiblings] = useState(0)

  const form = withPlace(entered, classOptions)
  const missing = attempts > 0 ? validateStudentForm(form) : []

  function checkedStudent() {
    setAttempts(attempts + 1)
    if (validateStudentForm(form).length > 0) return null
    const place = resolveClassSectionSelection({
      classValue: form.className,
      sectionValue: form.section,
      classOptions,
      sectionOptions,
    })
    if (!place) toast('Create an active academic year, then a class with a section, before adding students')
    return place && { form, place }
  }

  function discard() {
    setForm(BLANK_STUDENT_FORM)
    onClose()
  }

  function submit(event: FormEvent) {
    event.preventDefault()
    const student = checkedStudent()
    if (!student || isSaving) return
    setIsSaving(true)
    save.mutate(student, { onSuccess: discard, onSettled: () => setIsSaving(false) })
  }

  /** The next child may be entered, and even sent, while this one is on its way. */
  function saveAndAddSibling() {
    const student = checkedStudent()
    if (!student) return
    save.mutate(student)
    endDoubleClick()
    setForm(siblingForm(form))
    setSiblings(siblings + 1)
    setAttempts(0)
  }

  return (
    <Modal
      open
      // Opened again before the answer, it would offer the same child once more.
      onClose={() => !isSaving && onClose()}
      size="xl"
      title="Add student"
      subtitle="Creates student, parent, and parent↔child link. Same parent phone links siblings."
      footer={
        <>
          <Button type="button" disabled={isSaving} onClick={discard}>
            Cancel
          </Button>
          <Button type="button" disabled={isSaving} onClick={saveAndAddSibling}>
            <Users aria-hidden="true" /> Save & Add Sibling
          </Button>
          <Button type="submit" form={formId} variant="primary" loading={isSaving}>
            <UserPlus aria-hidden="true" /> Create Student
          </Button>
        </>
      }
    >
      <form id={formId} className="tv-form-stack" onSubmit={submit}>
        <NewStudentFields
          // For the next child, typing goes on in the first field.
          key={siblings}
          instituteId={instituteId}
          classOptions={classOptions}
          form={form}
          onChange={(fields) => setForm((before) => ({ ...before, ...fields }))}
        />
        <NewStudentParentFields instituteId={instituteId} form={form} setForm={setForm} />
        {missing.length > 0 && (
          <div key={attempts} ref={bringIntoView} role="alert" className="tv-add-student__missing">
            <p className="tv-strong">Complete required fields</p>
            <ul>
              {missing.map((message) => (
                <li key={message}>{message}</li>
              ))}
            </ul>
          </div>
        )}
      </form>
    </Modal>
  )
}
