import { useRef } from 'react'
import { flushSync } from 'react-dom'
import { audienceYear } from '../../academics/audience/audience.ts'
import { useClassSectionAudienceOptions } from '../../academics/audience/useClassSectionAudienceOptions.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useClosedYearRefusal } from '../../data/academics/useClosedYearRefusal.ts'
import { audienceLabel } from '../../data/classes/audienceLabel.ts'
import { useForm } from '../../shell/form/useForm.ts'
import { AnnouncementDialog } from './AnnouncementDialog.tsx'
import { announcementFields, announcementRules, BLANK_ANNOUNCEMENT } from './announcementForm.ts'
import { createAnnouncement } from './announcementWrites.ts'

interface CreateAnnouncementDialogProps {
  instituteId: Uuid
  onClose: () => void
}

const PUBLISHES = {
  label: 'Publish now',
  placeholder: 'Publish now (no schedule)',
  hint: 'Leave empty to publish immediately',
}

export function CreateAnnouncementDialog({ instituteId, onClose }: CreateAnnouncementDialogProps) {
  const audience = useClassSectionAudienceOptions(instituteId)
  const refuseClosedYear = useClosedYearRefusal(instituteId)
  const isDraft = useRef(false)
  const form = useForm({
    blank: BLANK_ANNOUNCEMENT,
    keptAs: `announcement ${instituteId}`,
    rules: announcementRules,
    send: async ({ pinning, ...values }) => {
      const schedule = isDraft.current ? '' : values.schedule
      const content = { ...values, schedule, pinning: pinning === 'no' ? undefined : pinning }
      const fields = announcementFields(content, { ...values, pinning }, audience.options)
      await refuseClosedYear(audienceYear(fields, audience.options))
      return createAnnouncement({
        instituteId,
        ...fields,
        title: values.title,
        publishNow: !isDraft.current && !schedule,
      })
    },
    changes: ['announcements'],
    done: (created) => {
      if (isDraft.current) return 'Announcement saved as draft'
      const deed = created.status === 'scheduled' ? 'scheduled' : 'published immediately'
      return `"${created.title}" ${deed} · ${audienceLabel(created)}`
    },
    failed: 'Failed to create announcement',
    onClose,
  })

  function save(asDraft: boolean, onSaved?: () => void) {
    if (form.busy) return
    isDraft.current = asDraft
    form.save(onSaved)
  }
  const { audience: readers, classScope, sectionKeys } = form.values
  return (
    <AnnouncementDialog
      form={{ ...form, save: () => save(false) }}
      audience={audience}
      pins={['no', 'day', 'week']}
      unscheduled={PUBLISHES}
      saveDraft={() => save(true)}
      // An announcement can have only one class, so let the user publish the same text for the next one.
      saveAndGoOn={
        readers === 'Classes' && classScope === 'selected' && sectionKeys.length > 0
          ? (onSaved) =>
              save(false, () => {
                flushSync(() => form.change({ ...form.values, sectionKeys: [] }))
                onSaved()
              })
          : undefined
      }
    />
  )
}
