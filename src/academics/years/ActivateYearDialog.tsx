import { useId, useState } from 'react'
import { ACADEMIC_YEAR_REACTIVATION_DAYS, type AcademicYearListItem } from '../../data/academics/academicYears.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { Modal } from '../../shell/kit/panels/Modal.tsx'
import { useToday } from '../../shell/useClock.ts'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { useYears } from './useYears.ts'
import { statusAfterActive, YEAR_STATUS_BADGES } from './yearRules.ts'
import { activateAcademicYear } from './yearWrites.ts'

interface ActivateYearDialogProps {
  year: AcademicYearListItem
  onClose: () => void
}

/** Activates the year after the user has typed "confirm", because this switches the whole school to another year. */
export function ActivateYearDialog({ year, onClose }: ActivateYearDialogProps) {
  const formId = useId()
  const [typed, setTyped] = useState('')
  // Refetch the students too, because their classes and roll numbers are those of the active year.
  const { busy, write } = useWrite('academic-years', 'students')
  const isConfirmed = typed.trim().toLowerCase() === 'confirm'
  const years = useYears().items
  const previous = years.find(({ status }) => status === 'active')
  const today = useToday()
  const nextStatus = previous && statusAfterActive(previous, today)

  function activate() {
    if (!isConfirmed) return
    void write(() => activateAcademicYear(year, years), {
      done: `${year.label} activated`,
      failed: 'Failed to activate academic year',
      close: onClose,
      refreshAfterFailure: true,
    })
  }

  return (
    <Modal
      open
      onClose={onClose}
      title="Activate academic year?"
      size="sm"
      footer={
        <>
          <Button type="button" onClick={onClose}>
            Cancel
          </Button>
          <Button type="submit" form={formId} variant="primary" disabled={!isConfirmed} loading={busy}>
            OK
          </Button>
        </>
      }
    >
      <p>
        Activate {year.label}?
        {nextStatus && ` The current active year will become ${YEAR_STATUS_BADGES[nextStatus].label}.`}
        {nextStatus === 'completed' &&
          ` For ${ACADEMIC_YEAR_REACTIVATION_DAYS} days you can activate the previous year again.`}
      </p>
      <form
        id={formId}
        onSubmit={(event) => {
          event.preventDefault()
          activate()
        }}
      >
        <Field label={'Type "confirm" to continue'} required>
          <TextInput
            // oxlint-disable-next-line jsx-a11y/no-autofocus -- the input is the only thing to fill in
            autoFocus
            value={typed}
            onChange={({ target }) => setTyped(target.value)}
            placeholder="confirm"
            autoComplete="off"
            autoCapitalize="off"
          />
        </Field>
      </form>
    </Modal>
  )
}
