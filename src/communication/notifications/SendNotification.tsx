import { Send } from 'lucide-react'
import { useRef } from 'react'
import { useRoutePermission } from '../../core/access/permissions.ts'
import { newRepeatKey } from '../../core/api/repeatKey.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import type { NotificationPriority, TavrinNotificationCategory } from '../../data/notifications/notificationWords.ts'
import { type SendNotificationRequest, sendNotification } from '../../data/notifications/notificationWrites.ts'
import { CardForm } from '../../shell/form/CardForm.tsx'
import { keepUnsent } from '../../shell/form/keepUnsent.ts'
import { useForm } from '../../shell/form/useForm.ts'
import { InstituteChoice } from '../../shell/institute/InstituteChoice.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { optionsOf, wordOptions } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextareaInput } from '../../shell/kit/fields/TextareaInput.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { RecipientPicker } from './RecipientPicker.tsx'

type Audience = NonNullable<SendNotificationRequest['audience']>

const SEND_NOTIFICATION_CATEGORIES: TavrinNotificationCategory[] = [
  'announcements',
  'system',
  'events',
  'attendance',
  'leave',
  'complaints',
  'messages',
]
const SEND_NOTIFICATION_PRIORITIES: NotificationPriority[] = ['normal', 'important', 'critical', 'success']
const SEND_AUDIENCE_OPTIONS: { value: Audience | 'manual'; label: string }[] = [
  { value: 'everyone', label: 'Everyone (active members)' },
  { value: 'students', label: 'Students' },
  { value: 'parents', label: 'Parents' },
  { value: 'teachers', label: 'Teachers' },
  { value: 'manual', label: 'Specific people' },
]
const MISSING = 'Title and body are required'

const blank = {
  title: '',
  body: '',
  category: 'announcements' as TavrinNotificationCategory,
  priority: 'normal' as NotificationPriority,
  audience: 'teachers' as Audience | 'manual',
  recipientUserIds: [] as Uuid[],
}

export function SendNotification({ instituteId, onSent }: { instituteId: Uuid | null; onSent: () => void }) {
  // The list of people belongs to the messages.
  const mayPickPeople = useRoutePermission(useAuth().user, '/messages') !== 'none'
  const lastTry = useRef({ notice: '', key: '' })

  /**
   * Returns the key that prevents duplicate delivery. An unchanged notification keeps its key when it is sent again,
   * because some recipients may already have it after a failure.
   */
  function dedupeKeyOf(content: typeof blank) {
    const notice = JSON.stringify(content)
    if (lastTry.current.notice !== notice) lastTry.current = { notice, key: newRepeatKey() }
    return lastTry.current.key
  }

  const form = useForm({
    blank,
    keptAs: `notification ${instituteId}`,
    rules: ({ title, body, audience, recipientUserIds }) => ({
      title: !title.trim() && MISSING,
      body: !body.trim() && MISSING,
      recipientUserIds: audience === 'manual' && recipientUserIds.length === 0 && 'Select at least one person',
    }),
    send: ({ audience, recipientUserIds, ...notice }) =>
      sendNotification({
        ...notice,
        ...(audience === 'manual' ? { recipientUserIds } : { audience }),
        instituteId: instituteId!,
        deepLink: null,
        dedupeKey: dedupeKeyOf({ ...notice, audience, recipientUserIds }),
      }),
    changes: ['notifications'],
    done: (reached) =>
      Array.isArray(reached) ? `Notification sent to ${reached.length} recipient(s)` : 'Notification sent',
    failed: 'Failed to send notification',
    onClose: onSent,
  })
  const { values, field, errors, change } = form

  return (
    <div className="tv-send-notification">
      <CardForm
        form={form}
        title="Send notification"
        hint={
          instituteId
            ? `Send to an audience${mayPickPeople ? ' or specific people' : ''}`
            : 'Select an active institute to send notifications.'
        }
        action={!instituteId && <InstituteChoice />}
        disabled={!instituteId}
        submitLabel={
          <>
            <Send aria-hidden="true" /> Send
          </>
        }
      >
        <Field label="Title" required error={errors.title}>
          <TextInput
            spellCheck
            {...field('title')}
            maxLength={200}
            placeholder="Notification title"
            onKeyDown={keepUnsent}
          />
        </Field>
        <Field label="Body" required error={errors.body}>
          <TextareaInput {...field('body')} rows={4} placeholder="Message body" />
        </Field>
        <FormGrid>
          <Field label="Category">
            <Select {...field('category')}>{wordOptions(SEND_NOTIFICATION_CATEGORIES)}</Select>
          </Field>
          <Field label="Priority">
            <Select {...field('priority')}>{wordOptions(SEND_NOTIFICATION_PRIORITIES)}</Select>
          </Field>
        </FormGrid>
        <Field label="Audience" required hint="Who should receive this notification">
          <Select
            value={values.audience}
            onChange={({ target }) => change({ audience: target.value as Audience, recipientUserIds: [] })}
          >
            {optionsOf(SEND_AUDIENCE_OPTIONS.filter(({ value }) => value !== 'manual' || mayPickPeople))}
          </Select>
        </Field>
        {instituteId && values.audience === 'manual' && (
          <RecipientPicker
            instituteId={instituteId}
            ticked={values.recipientUserIds}
            onChange={(recipientUserIds) => change({ recipientUserIds })}
            error={errors.recipientUserIds}
          />
        )}
      </CardForm>
    </div>
  )
}
