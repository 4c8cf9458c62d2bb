import { counted } from '../../core/format/counted.ts'
import { formatInr } from '../../core/format/money.ts'
import { type FeeStudentRow, listFeeStudentClassKeys, NONE } from '../../data/fees/feeStudents.ts'
import { Form } from '../../shell/form/Form.tsx'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { NumberField } from '../../shell/kit/fields/NumberField.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { type SectionFee, sectionId, sectionsOf } from './sectionFees.ts'
import type { useSectionFee } from './useSectionFee.ts'

export interface SectionChoice {
  /** "all" or a class key. */
  classKey: string
  /** As returned by `sectionId`, or "". */
  section: string
}

interface SectionFeeCardProps {
  form: ReturnType<typeof useSectionFee>['form']
  busy: boolean
  mayEdit: boolean
  students: FeeStudentRow[]
  chosen: SectionChoice
  /** Null until a section is chosen. */
  fee: SectionFee | null
  onChoose: (choice: SectionChoice) => void
  onClear: () => void
}

export function SectionFeeCard(props: SectionFeeCardProps) {
  const { form, busy, mayEdit, students, chosen, fee, onChoose, onClear } = props
  const classKeys = listFeeStudentClassKeys(students).filter((classKey) => classKey !== NONE)
  const sections = sectionsOf(students, chosen.classKey === 'all' ? classKeys : [chosen.classKey])
  const isLocked = busy || !mayEdit || !fee

  return (
    <Card>
      <CardHeader
        title="Transport fee · section"
        hint="Set one transport fee for a class section · not linked to bus stops"
        action={
          mayEdit && (
            <>
              {fee && fee.overrides.length > 0 && (
                <Button type="button" variant="outline" disabled={busy} onClick={onClear}>
                  Use class default
                </Button>
              )}
              <Button type="submit" form={form.id} variant="primary" loading={form.busy} disabled={isLocked}>
                Save fee
              </Button>
            </>
          )
        }
      />
      <CardBody>
        <Form form={form} aria-label="Transport fee of a section" className="tv-stack">
          <FormGrid>
            <Field label="Class filter">
              <Select
                value={chosen.classKey}
                disabled={busy}
                onChange={({ target }) => onChoose({ classKey: target.value, section: '' })}
              >
                <option value="all">All classes</option>
                {optionsOf(classKeys.map((classKey) => ({ value: classKey, label: classKey })))}
              </Select>
            </Field>
            <Field label="Section" required>
              <Select
                value={chosen.section}
                disabled={busy}
                onChange={({ target }) => onChoose({ ...chosen, section: target.value })}
              >
                <option value="">Select section</option>
                {optionsOf(
                  sections.map((place) => ({
                    value: sectionId(place),
                    label: `${place.classKey} · Section ${place.section}`,
                  })),
                )}
              </Select>
            </Field>
            <Field label="Transport fee (₹)" required error={form.errors.amount}>
              <NumberField {...form.field('amount')} readOnly={isLocked} placeholder="Amount for this section" />
            </Field>
            <Field label="Note">
              <TextInput
                spellCheck
                {...form.field('note')}
                readOnly={isLocked}
                maxLength={500}
                placeholder="e.g. Section B · Jul 2026"
              />
            </Field>
          </FormGrid>
          {fee && <SectionNote {...fee} />}
        </Form>
      </CardBody>
    </Card>
  )
}

function SectionNote({ classKey, section, classDefault, overrides, students }: SectionFee) {
  return (
    <p className="tv-text-small tv-muted">
      Class default for {classKey}: {formatInr(classDefault)}{' '}
      {overrides.length > 0 ? <Badge tone="info">Section override</Badge> : <Badge>Using class default</Badge>} ·{' '}
      {counted(students.length, 'student')} in Section {section}. Stops are managed in Transport — fees stay here.
    </p>
  )
}
