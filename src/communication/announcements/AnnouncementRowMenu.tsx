import type { AnnouncementListItem } from '../../data/notifications/announcements.ts'
import { RowMenu } from '../../shell/kit/lists/RowMenu.tsx'
import { useWrite } from '../../shell/writes/useWrite.ts'
import {
  archiveAnnouncement,
  deleteAnnouncement,
  publishAnnouncement,
  updateAnnouncement,
} from './announcementWrites.ts'

interface AnnouncementRowMenuProps {
  announcement: AnnouncementListItem
  onEdit: (announcement: AnnouncementListItem) => void
}

export function AnnouncementRowMenu({ announcement, onEdit }: AnnouncementRowMenuProps) {
  const { id, status, pinned } = announcement
  const { busy, write } = useWrite('announcements')
  const act = (send: () => Promise<unknown>, done: string, failed: string) => () => void write(send, { done, failed })
  return (
    <RowMenu
      label="Announcement actions"
      busy={busy}
      items={[
        status === 'draft' && {
          label: 'Publish',
          onSelect: act(() => publishAnnouncement(id), 'Announcement published', 'Failed to publish'),
        },
        { label: 'Edit', onSelect: () => onEdit(announcement) },
        {
          label: pinned ? 'Unpin' : 'Pin',
          onSelect: act(
            () => updateAnnouncement(id, { pinned: !pinned }),
            'Pin status updated',
            'Failed to update pin',
          ),
        },
        status === 'published' && {
          label: 'Archive',
          onSelect: act(() => archiveAnnouncement(id), 'Announcement archived', 'Failed to archive'),
        },
        'divider',
        {
          label: 'Delete',
          danger: true,
          onSelect: act(() => deleteAnnouncement(id), 'Announcement deleted', 'Failed to delete'),
        },
      ]}
    />
  )
}
