import { audienceYear } from '../../academics/audience/audience.ts'
import { useClassSectionAudienceOptions } from '../../academics/audience/useClassSectionAudienceOptions.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useClosedYearRefusal } from '../../data/academics/useClosedYearRefusal.ts'
import type { AnnouncementListItem } from '../../data/notifications/announcements.ts'
import { useForm } from '../../shell/form/useForm.ts'
import { AnnouncementDialog } from './AnnouncementDialog.tsx'
import { announcementFields, announcementForm, announcementRules } from './announcementForm.ts'
import { updateAnnouncement } from './announcementWrites.ts'

interface EditAnnouncementDialogProps {
  instituteId: Uuid
  announcement: AnnouncementListItem
  onClose: () => void
}

/** Editing does not publish a draft: the list has a button for that. */
const STAYS_DRAFT = {
  label: 'Save draft',
  placeholder: 'Draft (no schedule)',
  hint: 'Leave empty to keep it as a draft',
}

export function EditAnnouncementDialog({ instituteId, announcement, onClose }: EditAnnouncementDialogProps) {
  const audience = useClassSectionAudienceOptions(instituteId)
  const refuseClosedYear = useClosedYearRefusal(instituteId)
  const { id, status, pinned } = announcement
  const record = announcementForm(announcement)
  const form = useForm({
    record,
    rules: (values) => announcementRules(values, record),
    async send(changes, values) {
      const fields = announcementFields(changes, values, audience.options)
      await refuseClosedYear(audienceYear(fields, audience.options))
      return updateAnnouncement(id, fields)
    },
    changes: ['announcements'],
    done: 'Announcement updated',
    failed: 'Failed to update announcement',
    onClose,
  })
  return (
    <AnnouncementDialog
      form={form}
      audience={audience}
      pins={pinned ? ['pinned', 'no', 'day', 'week'] : ['no', 'day', 'week']}
      unscheduled={status === 'published' ? null : STAYS_DRAFT}
    />
  )
}
