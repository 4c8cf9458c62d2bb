/*
 * Provides the form that creates a new version of an institute's attendance configuration.
 * `useForm` holds the values, while the choices offered as targets are derived at each render from
 * the selected scope and the class catalogue. A single `targets` list serves classes and sections
 * alike during editing and is turned into the matching code list only on sending. Changing the
 * scope empties that list, so class codes are not sent as section codes or the other way round.
 */
import { AttendanceOwnerNotice, useProposedOwner } from '../../academics/settings/AttendanceOwnerNotice.tsx'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { type AttendanceConfigDto, createAttendanceConfigVersion } from '../../data/attendance/attendanceConfig.ts'
import {
  ATTENDANCE_METHOD_OPTIONS,
  ATTENDANCE_OWNER_OPTIONS,
  ATTENDANCE_SCOPE_OPTIONS,
} from '../../data/attendance/attendanceWords.ts'
import { useCatalogClassesQuery } from '../../data/classes/classes.ts'
import { classCodeOptions } from '../../data/classes/classOptions.ts'
import { codeOrName } from '../../data/entityLabel.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { DateField } from '../../shell/kit/dates/DateField.tsx'
import { ChoiceTiles } from '../../shell/kit/fields/ChoiceTiles.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'

/**
 * `targets` holds class codes or section codes, depending on `scope`; it is a form value and not a
 * field of the request.
 */
type ConfigValues = Pick<AttendanceConfigDto, 'effectiveFrom' | 'method' | 'owner' | 'scope'> & { targets: string[] }

interface NewConfigDialogProps {
  instituteId: Uuid
  today: DateKey
  onClose: () => void
}

export function NewConfigDialog({ instituteId, today, onClose }: NewConfigDialogProps) {
  const { data: catalogue } = useCatalogClassesQuery(instituteId)
  const proposedOwner = useProposedOwner(instituteId)
  // Each rule gives a message, or false if the field is in order. Targets are required only for
  // the scopes 'class' and 'section'.
  const form = useForm({
    blank: {
      effectiveFrom: today,
      method: 'daily',
      owner: proposedOwner,
      scope: 'institute',
      targets: [],
    } as ConfigValues,
    // A version without targets would never apply, and versions cannot be deleted.
    rules: ({ effectiveFrom, scope, targets }) => ({
      effectiveFrom: !effectiveFrom && 'Effective from date is required',
      targets: scope !== 'institute' && targets.length === 0 && `Select at least one ${scope}.`,
    }),
    // `targets` is taken out of the values so that it is not sent under that name. Spreading false
    // adds nothing, so at most one code list is sent: scope 'class' with targets '9' and '10'
    // sends `classCodes` with both and no `sectionCodes`, and scope 'institute' sends neither.
    send: ({ targets, ...values }) =>
      createAttendanceConfigVersion({
        instituteId,
        ...values,
        ...(values.scope === 'class' && { classCodes: targets }),
        ...(values.scope === 'section' && { sectionCodes: targets }),
      }),
    changes: ['attendance'],
    done: 'Attendance configuration created',
    failed: 'Failed to create config',
    onClose,
  })
  const { values, field, change, errors } = form
  // Sections of different classes can share a code, so the Set keeps one choice for each: 'A',
  // 'B', 'A' and '' become 'A' and 'B'. Without a catalogue the Set is built from undefined, which
  // gives an empty list.
  const sectionCodes = [...new Set(catalogue?.sections.map(codeOrName))].filter((code) => code !== '')
  // For scope 'institute' this also yields the section choices, but the tiles are not rendered
  // then.
  const targets =
    values.scope === 'class'
      ? classCodeOptions(catalogue?.classes ?? [])
      : sectionCodes.map((code) => ({ value: code, label: code }))

  return (
    <FormDialog form={form} title="New attendance configuration" submitLabel="Create">
      <FormGrid>
        <Field label="Effective from" required error={errors.effectiveFrom}>
          <DateField {...field('effectiveFrom')} />
        </Field>
        <Field label="Scope" required>
          <Select
            value={values.scope}
            onChange={({ target }) => change({ scope: target.value as ConfigValues['scope'], targets: [] })}
          >
            {optionsOf(ATTENDANCE_SCOPE_OPTIONS)}
          </Select>
        </Field>
        <Field label="Method" required>
          <Select {...field('method')}>{optionsOf(ATTENDANCE_METHOD_OPTIONS)}</Select>
        </Field>
        <Field label="Owner" required>
          <Select {...field('owner')}>{optionsOf(ATTENDANCE_OWNER_OPTIONS)}</Select>
        </Field>
      </FormGrid>
      <AttendanceOwnerNotice instituteId={instituteId} owner={values.owner} />
      {values.scope !== 'institute' && (
        <ChoiceTiles
          label={values.scope === 'class' ? 'Classes' : 'Sections'}
          required
          error={errors.targets}
          options={targets}
          chosen={values.targets}
          onChange={(targets) => change({ targets })}
        />
      )}
    </FormDialog>
  )
}
