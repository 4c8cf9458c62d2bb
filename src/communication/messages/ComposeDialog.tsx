import { useQueryClient } from '@tanstack/react-query'
import { useMemo, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { type MessageThread, showNewThread, useRecipientChoiceQuery } from '../../data/notifications/messages.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { keepUnsent } from '../../shell/form/keepUnsent.ts'
import { useForm } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { SearchSelect } from '../../shell/kit/fields/SearchSelect.tsx'
import { SegmentedControl } from '../../shell/kit/fields/SegmentedControl.tsx'
import { TextareaInput } from '../../shell/kit/fields/TextareaInput.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { type ComposeMode, composeErrors } from './composeRules.ts'
import { createDirectThread, createGroupThread } from './messageWrites.ts'
import { recipientOptions } from './recipientOptions.ts'
import { useParentAccounts } from './useParentAccounts.ts'

interface ComposeDialogProps {
  instituteId: Uuid
  onClose: () => void
  onCreated: (thread: MessageThread) => void
}

const BLANK = { counterpartUserId: '', classLabel: '', sectionLabel: '', subject: '', body: '' }

const OUTCOMES = {
  direct: { done: 'Conversation started', failed: 'Failed to start conversation' },
  group: { done: 'Group thread created', failed: 'Failed to create group thread' },
}

export function ComposeDialog({ instituteId, onClose, onCreated }: ComposeDialogProps) {
  const cache = useQueryClient()
  const people = useRecipientChoiceQuery(instituteId)
  const parents = useParentAccounts(instituteId)
  const options = useMemo(() => recipientOptions(people.data?.items ?? [], parents), [people.data, parents])
  const [mode, setMode] = useState<ComposeMode>('direct')
  const form = useForm({
    blank: BLANK,
    keptAs: `message ${instituteId}`,
    rules: (values) => composeErrors(mode, values),
    send: ({ counterpartUserId, classLabel, sectionLabel, ...message }) =>
      mode === 'direct'
        ? createDirectThread({ instituteId, counterpartUserId, ...message })
        : createGroupThread({ instituteId, classLabel, sectionLabel, ...message }),
    changes: ['messages'],
    ...OUTCOMES[mode],
    onClose,
    onSaved: (thread) => {
      onClose()
      if (!thread) return
      showNewThread(cache, thread)
      onCreated(thread)
    },
  })
  const { field, errors } = form
  return (
    <FormDialog form={form} size="md" title="Compose message" submitLabel="Send">
      <SegmentedControl
        label="Send to"
        value={mode}
        onChange={setMode}
        disabled={form.busy}
        options={[
          { value: 'direct', label: 'Direct' },
          { value: 'group', label: 'Class group' },
        ]}
      />
      {mode === 'direct' ? (
        <Field
          label="To"
          required
          error={errors.counterpartUserId || (people.isLoadingError && 'People could not be loaded.')}
        >
          <SearchSelect
            {...field('counterpartUserId')}
            options={options}
            isLoading={people.isPending}
            placeholder={people.isPending ? 'Loading recipients…' : 'Choose recipient'}
          />
        </Field>
      ) : (
        <FormGrid>
          <Field label="Class" required error={errors.classLabel}>
            <TextInput {...field('classLabel')} placeholder="e.g. 10" autoComplete="off" onKeyDown={keepUnsent} />
          </Field>
          <Field label="Section" required error={errors.sectionLabel}>
            <TextInput {...field('sectionLabel')} placeholder="e.g. B" autoComplete="off" onKeyDown={keepUnsent} />
          </Field>
        </FormGrid>
      )}
      <Field label="Subject (optional)">
        <TextInput
          spellCheck
          {...field('subject')}
          placeholder="Subject"
          autoComplete="off"
          maxLength={200}
          onKeyDown={keepUnsent}
        />
      </Field>
      <Field label="Message" required error={errors.body}>
        <TextareaInput {...field('body')} rows={4} placeholder="Write your message…" />
      </Field>
    </FormDialog>
  )
}
