import { useClassSectionAudienceOptions } from '../../academics/audience/useClassSectionAudienceOptions.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { EventListItem } from '../../data/events.ts'
import { updateEvent } from '../../data/eventWrites.ts'
import { useForm } from '../../shell/form/useForm.ts'
import { EventDialog } from './EventDialog.tsx'
import { eventDetails, eventForm, eventKind, eventRules, eventSchedule } from './eventForm.ts'
import { useBannerUpload } from './useBannerUpload.ts'

interface EditEventDialogProps {
  instituteId: Uuid
  event: EventListItem
  onClose: () => void
}

export function EditEventDialog({ instituteId, event, onClose }: EditEventDialogProps) {
  const audience = useClassSectionAudienceOptions(instituteId)
  const uploadBanner = useBannerUpload(instituteId)
  const form = useForm({
    record: eventForm(event),
    rules: eventRules,
    send: async (changes, values) => {
      const schedule = eventSchedule(values, audience.options)
      const bannerAssetPath = await uploadBanner(values)
      const isOtherType = changes.type !== undefined || changes.customType !== undefined
      return updateEvent(event.id, {
        ...eventDetails(changes),
        ...(isOtherType && eventKind(values)),
        ...schedule,
        bannerAssetPath,
      })
    },
    changes: ['events', 'storage'],
    done: ({ title }) => `Event "${title}" updated`,
    failed: 'Failed to update event',
    onClose,
  })
  return (
    <EventDialog form={form} audience={audience} title="Edit event" submitLabel="Save">
      <p className="tv-text-small tv-muted">
        So far {event.date}, for {event.audience}. Choose both again: a save replaces them.
      </p>
    </EventDialog>
  )
}
