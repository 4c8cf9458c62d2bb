import { Send } from 'lucide-react'
import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { dispatchInAppAlert } from '../../core/push/inAppAlerts.ts'
import type { SchoolAlert } from '../../data/notifications/schoolAlerts.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { keepUnsent } from '../../shell/form/keepUnsent.ts'
import { useForm } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { SegmentedControl } from '../../shell/kit/fields/SegmentedControl.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextareaInput } from '../../shell/kit/fields/TextareaInput.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { takeFocus } from '../../shell/kit/panels/takeFocus.ts'
import { useToast } from '../../shell/toast/useToast.ts'
import { AlertedStudentPicker } from './AlertedStudentPicker.tsx'
import { broadcastSchoolAlert } from './broadcastSchoolAlert.ts'
import {
  AUDIENCE_OPTIONS,
  type SchoolAlertAudience,
  schoolAlertAudienceLabel,
  schoolAlertReach,
} from './schoolAlertAudience.ts'
import { SCHOOL_ALERT_CATEGORY_LABELS, SCHOOL_ALERT_PRESETS, type SchoolAlertPreset } from './schoolAlertWords.ts'

const PRESET_OPTIONS = SCHOOL_ALERT_PRESETS.map((preset) => ({ value: preset.id, label: preset.label }))
const SEVERITY_OPTIONS = [
  { value: 'mandatory', label: 'Mandatory (important)' },
  { value: 'emergency', label: 'Emergency (critical)' },
]
const CATEGORY_OPTIONS = Object.entries(SCHOOL_ALERT_CATEGORY_LABELS).map(([value, label]) => ({ value, label }))
const TARGET_OPTIONS = [
  { value: 'institute', label: 'Institute-wide' },
  { value: 'student', label: 'One student' },
] as const

const startOf = ({ severity, category, sourceLabel }: SchoolAlertPreset) => ({
  title: '',
  summary: '',
  detail: '',
  severity,
  category,
  sourceLabel,
})

interface BroadcastDialogProps {
  instituteId: Uuid
  /** The preset selected at first. */
  preset: SchoolAlertPreset
  onClose: () => void
}

export function BroadcastDialog({ instituteId, preset: openedWith, onClose }: BroadcastDialogProps) {
  const toast = useToast()
  const [preset, setPreset] = useState(openedWith)
  const form = useForm({
    blank: {
      ...startOf(preset),
      audience: 'parents_and_students' as SchoolAlertAudience,
      target: 'institute' as (typeof TARGET_OPTIONS)[number]['value'],
      studentId: '',
    },
    rules: ({ title, target, studentId }) => ({
      title: !title.trim() && 'Title is required',
      studentId: target === 'student' && !studentId && 'Choose the student',
    }),
    send: ({ target, studentId, ...alert }) =>
      broadcastSchoolAlert({ ...alert, instituteId, studentId: target === 'student' ? studentId : undefined }),
    changes: ['alerts'],
    done: () => null,
    failed: 'Failed to send broadcast',
    onClose,
    onSaved: (sent) => {
      onClose()
      if (sent) tellReach(sent)
    },
  })
  const { field, values, errors, change } = form

  function tellReach({ title, severity, recipientCount }: SchoolAlert) {
    // Not shown as a success if the alert reached no one.
    toast(`Alert sent · ${counted(recipientCount, 'recipient')}`, recipientCount > 0 ? 'success' : 'info')
    const body = `Broadcast sent to ${recipientCount} recipient(s)`
    dispatchInAppAlert({ title, body, href: '/alerts', variant: 'alert', severity })
  }

  function selectPreset(id: string) {
    const next = SCHOOL_ALERT_PRESETS.find((other) => other.id === id)
    if (!next || form.busy) return
    setPreset(next)
    change(startOf(next))
  }

  return (
    <FormDialog
      form={form}
      danger
      title={`Broadcast · ${preset.label}`}
      subtitle="Parents/students receive a red alert with urgent chime in Harbelle"
      submitLabel={
        <>
          <Send aria-hidden="true" /> Send alert
        </>
      }
    >
      <SegmentedControl label="Kind of alert" value={preset.id} options={PRESET_OPTIONS} onChange={selectPreset} />
      <Field label="Title" required error={errors.title}>
        <TextInput
          spellCheck
          {...field('title')}
          ref={takeFocus}
          maxLength={200}
          placeholder={preset.example.title}
          onKeyDown={keepUnsent}
        />
      </Field>
      <Field label="Summary" hint="Shown in alert inbox list">
        <TextInput spellCheck {...field('summary')} placeholder={preset.example.summary} onKeyDown={keepUnsent} />
      </Field>
      <Field label="Full detail">
        <TextareaInput {...field('detail')} rows={4} placeholder={preset.example.detail} />
      </Field>
      <FormGrid>
        <Field label="Severity" required>
          <Select {...field('severity')}>{optionsOf(SEVERITY_OPTIONS)}</Select>
        </Field>
        <Field label="Category">
          <Select {...field('category')}>{optionsOf(CATEGORY_OPTIONS)}</Select>
        </Field>
        <Field label="Source label">
          <TextInput
            {...field('sourceLabel')}
            maxLength={100}
            placeholder="Holidays, Emergency, …"
            onKeyDown={keepUnsent}
          />
        </Field>
        <Field label="Audience" required>
          <Select {...field('audience')}>{optionsOf(AUDIENCE_OPTIONS)}</Select>
        </Field>
      </FormGrid>
      <SegmentedControl
        label="Target"
        value={values.target}
        options={TARGET_OPTIONS}
        onChange={(target) => change({ target })}
      />
      {values.target === 'student' && (
        <AlertedStudentPicker
          instituteId={instituteId}
          value={values.studentId}
          error={errors.studentId}
          onChange={(studentId) => change({ studentId })}
        />
      )}
      <p className="tv-broadcast-reach" aria-live="polite">
        Sending to <strong>{schoolAlertAudienceLabel(values.audience)}</strong> ·{' '}
        {schoolAlertReach(values.audience, values.target === 'student')}.
      </p>
    </FormDialog>
  )
}
