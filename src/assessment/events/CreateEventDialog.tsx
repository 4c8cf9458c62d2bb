import { useClassSectionAudienceOptions } from '../../academics/audience/useClassSectionAudienceOptions.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { createEvent } from '../../data/eventWrites.ts'
import { useForm } from '../../shell/form/useForm.ts'
import { EventDialog } from './EventDialog.tsx'
import { BLANK_EVENT, eventDetails, eventKind, eventRules, eventSchedule } from './eventForm.ts'
import { useBannerUpload } from './useBannerUpload.ts'

interface CreateEventDialogProps {
  instituteId: Uuid
  onClose: () => void
}

/** A new event is a draft: nobody hears of it before it is published. */
export function CreateEventDialog({ instituteId, onClose }: CreateEventDialogProps) {
  const audience = useClassSectionAudienceOptions(instituteId)
  const uploadBanner = useBannerUpload(instituteId)
  const form = useForm({
    blank: BLANK_EVENT,
    rules: eventRules,
    send: async (values) => {
      const schedule = eventSchedule(values, audience.options)
      const bannerAssetPath = await uploadBanner(values)
      return createEvent({
        instituteId,
        source: 'events',
        published: false,
        ...eventDetails(values),
        title: values.title,
        ...eventKind(values),
        ...schedule,
        bannerAssetPath,
      })
    },
    changes: ['events', 'storage'],
    done: ({ title }) => `Event "${title}" scheduled`,
    failed: 'Failed to schedule event',
    onClose,
  })
  return <EventDialog form={form} audience={audience} title="Create event" submitLabel="Schedule" />
}
