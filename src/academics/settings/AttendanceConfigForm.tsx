import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { type DateKey, formatShortDate } from '../../core/format/dates.ts'
import {
  type AttendanceConfigDto,
  type AttendanceOwner,
  createAttendanceConfigVersion,
} from '../../data/attendance/attendanceConfig.ts'
import {
  type AttendanceConfigHistoryVersion,
  findAttendanceConfigInForce,
} from '../../data/attendance/attendanceHistory.ts'
import {
  ATTENDANCE_METHOD_OPTIONS,
  ATTENDANCE_OWNER_OPTIONS,
  ATTENDANCE_SCOPE_OPTIONS,
} from '../../data/attendance/attendanceWords.ts'
import { Form } from '../../shell/form/Form.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { DateField } from '../../shell/kit/dates/DateField.tsx'
import { ChoiceTiles } from '../../shell/kit/fields/ChoiceTiles.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { useUtcToday } from '../../shell/useClock.ts'
import { OptionCardGroup } from '../OptionCardGroup.tsx'
import { AttendanceOwnerNotice, useProposedOwner } from './AttendanceOwnerNotice.tsx'
import type { AttendanceTargets } from './attendanceTargets.ts'

type ConfigValues = Pick<
  AttendanceConfigDto,
  'method' | 'owner' | 'scope' | 'classCodes' | 'sectionCodes' | 'effectiveFrom'
>

/** The form's initial values: the current rules, because a user usually changes only one of them. */
function valuesInForce(
  versions: AttendanceConfigHistoryVersion[],
  proposedOwner: AttendanceOwner,
  effectiveFrom: DateKey,
): ConfigValues {
  const { method = 'daily', owner = proposedOwner } = findAttendanceConfigInForce(effectiveFrom, {}, versions) ?? {}
  return { method, owner, scope: 'institute', classCodes: [], sectionCodes: [], effectiveFrom }
}

interface AttendanceConfigFormProps {
  instituteId: Uuid
  versions: AttendanceConfigHistoryVersion[]
  targets: AttendanceTargets
}

/** Saves the rules as a new version. Existing versions never change. */
export function AttendanceConfigForm({ instituteId, versions, targets }: AttendanceConfigFormProps) {
  /** The values saved last, often right for the next version too. Their date is empty if it was today. */
  const [saved, setSaved] = useState<ConfigValues | null>(null)
  const proposedOwner = useProposedOwner(instituteId)
  const today = useUtcToday()
  const form = useForm({
    blank: saved
      ? { ...saved, effectiveFrom: saved.effectiveFrom || today }
      : valuesInForce(versions, proposedOwner, today),
    rules: ({ scope, classCodes, sectionCodes, effectiveFrom }) => ({
      classCodes: scope === 'class' && classCodes.length === 0 && 'Select at least one class for Class scope.',
      sectionCodes:
        scope === 'section' && sectionCodes.length === 0 && 'Select at least one section for Section scope.',
      effectiveFrom: !effectiveFrom && 'Effective From date is required.',
    }),
    send: async (values) => {
      const { scope, classCodes, sectionCodes } = values
      const targeted = { class: { classCodes }, section: { sectionCodes }, institute: {} }[scope]
      const { method, owner, effectiveFrom } = values
      const input = { instituteId, method, owner, scope, effectiveFrom, ...targeted }
      const version = await createAttendanceConfigVersion(input)
      setSaved({ ...values, effectiveFrom: effectiveFrom === today ? '' : effectiveFrom })
      return version
    },
    changes: ['attendance'],
    done: ({ effectiveFrom }) =>
      `Attendance configuration saved · effective ${formatShortDate(effectiveFrom)} (history preserved)`,
    failed: 'Failed to save configuration',
  })
  const { values, change, field, errors } = form

  return (
    <Form form={form} aria-label="New attendance configuration" className="tv-stack tv-stack--loose">
      <OptionCardGroup
        label="Attendance Method"
        options={ATTENDANCE_METHOD_OPTIONS}
        value={values.method}
        onChange={(method) => change({ method })}
      />
      <OptionCardGroup
        label="Attendance Taken By"
        options={ATTENDANCE_OWNER_OPTIONS}
        value={values.owner}
        onChange={(owner) => change({ owner })}
      />
      <AttendanceOwnerNotice instituteId={instituteId} owner={values.owner} />
      <OptionCardGroup
        label="Configuration Scope"
        options={ATTENDANCE_SCOPE_OPTIONS}
        value={values.scope}
        onChange={(scope) => change(scope === 'institute' ? { scope, classCodes: [], sectionCodes: [] } : { scope })}
      />
      {values.scope === 'class' && (
        <ChoiceTiles
          label="Classes"
          required
          error={errors.classCodes}
          options={targets.classes}
          chosen={values.classCodes}
          onChange={(classCodes) => change({ classCodes })}
          empty="No classes in catalog."
        />
      )}
      {values.scope === 'section' && (
        <ChoiceTiles
          label="Sections"
          hint="Applies to sections with this name in every class"
          required
          error={errors.sectionCodes}
          options={targets.sections}
          chosen={values.sectionCodes}
          onChange={(sectionCodes) => change({ sectionCodes })}
          empty="No sections in catalog."
        />
      )}
      <div className="tv-config-end">
        <Field label="Effective From Date" required error={errors.effectiveFrom}>
          <DateField {...field('effectiveFrom')} />
        </Field>
        <p className="tv-muted tv-text-small">
          New rules apply from this date. Marks taken before this date keep the previous configuration.
        </p>
        <Button type="submit" variant="primary" loading={form.busy}>
          Save configuration
        </Button>
      </div>
      <p className="tv-muted tv-text-small">
        Saving adds a new version only. Existing configuration history is never edited or deleted — historical
        Attendance % and Working Days stay unchanged.
      </p>
    </Form>
  )
}
