import type { Uuid } from '../../core/api/wireTypes.ts'
import { formatInr } from '../../core/format/money.ts'
import type { FeeOverride } from '../../data/fees/feeSnapshot.ts'
import type { FeeStudentRow } from '../../data/fees/feeStudents.ts'
import type { StudentFeeLineDto } from '../../data/fees/fees.ts'
import { type EntryColumn, EntryGrid } from '../../shell/form/EntryGrid.tsx'
import { Form } from '../../shell/form/Form.tsx'
import { type FormOf, useForm } from '../../shell/form/useForm.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { EmptyState } from '../../shell/kit/EmptyState.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { type ConcessionForm, concessionFormOf, noteName, resetConcession, saveConcessions } from './concessions.ts'
import { ResetConcession } from './ResetConcession.tsx'

type Column = EntryColumn<StudentFeeLineDto>

const money = (head: string, amountOf: (line: StudentFeeLineDto) => number | undefined): Column => ({
  head,
  cell: (line) => formatInr(amountOf(line) ?? 0),
})

/** The column for the notes on concessions. Without a form, the notes can't be edited. */
const noteColumn = (form: FormOf<ConcessionForm> | null): Column => ({
  head: 'Note',
  isText: true,
  cell: ({ feeComponentId, name, note }) =>
    form ? (
      <Field label={`Note, ${name}`} className="tv-counter-concession-note">
        <TextInput spellCheck placeholder="Optional" maxLength={500} {...form.field(noteName(feeComponentId))} />
      </Field>
    ) : (
      note
    ),
})

const concessionColumn = (
  form: FormOf<ConcessionForm>,
  reset: (line: StudentFeeLineDto) => Promise<void>,
  mayEdit: boolean,
): Column => ({
  head: 'Concession',
  cell: (line) =>
    line.overridden && (
      <ResetConcession
        name={line.name}
        mayEdit={mayEdit}
        reset={() => reset(line)}
        // Discard edits in the line together with its concession.
        onReset={() => form.change(concessionFormOf([line]))}
      />
    ),
})

interface ConcessionsCardProps {
  student: FeeStudentRow
  lines: StudentFeeLineDto[]
  /** The concessions of this student. */
  overrides: FeeOverride[]
  planId: Uuid
  mayEdit: boolean
}

/** What this student pays for each fee, and the reasons for concessions. */
export function ConcessionsCard({ student, lines, overrides, planId, mayEdit }: ConcessionsCardProps) {
  const form = useForm({
    record: concessionFormOf(lines),
    send: (changes, values) => saveConcessions({ feePlanId: planId, studentId: student.id, lines }, changes, values),
    changes: ['fees'],
    done: (changed) => `${changed.map(({ name }) => name).join(', ')} updated for ${student.name} only`,
    failed: 'Failed to save concession',
    refreshAfterFailure: true,
  })
  const reset = ({ feeComponentId }: StudentFeeLineDto) =>
    resetConcession({ feePlanId: planId, studentId: student.id, feeComponentId, overrides })
  const hasLines = lines.length > 0

  return (
    <Card>
      <CardHeader
        title="Fee concessions"
        hint="Edit amounts for this parent account only"
        action={
          mayEdit &&
          hasLines && (
            <Button type="submit" form={form.id} loading={form.busy} variant={form.isChanged ? 'primary' : 'default'}>
              Save
            </Button>
          )
        }
      />
      {hasLines ? (
        <Form form={form} aria-label="Fee concessions" className="tv-card-body">
          <EntryGrid
            label="Fee concessions"
            form={mayEdit ? form : undefined}
            rows={lines}
            rowKey={({ feeComponentId }) => feeComponentId}
            rowName={({ name }) => name}
            rowHead="Category"
            columns={[
              money('Class default', ({ defaultAmount }) => defaultAmount),
              mayEdit ? { name: 'amount', head: 'Total' } : money('Total', ({ amount }) => amount),
              money('Paid', ({ paidAmount }) => paidAmount),
              money('Balance', ({ balanceAmount }) => balanceAmount),
              noteColumn(mayEdit ? form : null),
              concessionColumn(form, reset, mayEdit),
            ]}
          />
        </Form>
      ) : (
        <EmptyState title="No fee categories assigned for this class yet. Initialize and publish first." />
      )}
    </Card>
  )
}
