import { Megaphone, Plus } from 'lucide-react'
import { useCallback, useState } from 'react'
import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import { type AnnouncementListItem, useAnnouncementsListQuery } from '../data/notifications/announcements.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { CardHeader } from '../shell/kit/CardHeader.tsx'
import { DataList } from '../shell/kit/lists/DataList.tsx'
import { useListRows } from '../shell/kit/lists/listRows.ts'
import { listStateText, listTexts } from '../shell/kit/lists/listStateText.ts'
import { WriteButton } from '../shell/writes/WriteButton.tsx'
import { useWriteGuard } from '../shell/writes/writeGuard.tsx'
import { AnnouncementRowMenu } from './announcements/AnnouncementRowMenu.tsx'
import { ANNOUNCEMENT_COLUMNS } from './announcements/announcementColumns.tsx'
import { CreateAnnouncementDialog } from './announcements/CreateAnnouncementDialog.tsx'
import { EditAnnouncementDialog } from './announcements/EditAnnouncementDialog.tsx'

export const component = institutePage({}, function AnnouncementsPage({ instituteId }) {
  const announcements = useListRows(useAnnouncementsListQuery(instituteId))
  const { guardWriteAction } = useWriteGuard()
  const [isComposing, setIsComposing] = useState(false)
  const [edited, setEdited] = useState<AnnouncementListItem | null>(null)
  const edit = useCallback(
    (announcement: AnnouncementListItem) => guardWriteAction(() => setEdited(announcement)),
    [guardWriteAction],
  )
  const rowMenu = useCallback(
    (announcement: AnnouncementListItem) => <AnnouncementRowMenu announcement={announcement} onEdit={edit} />,
    [edit],
  )

  const create = instituteId && (
    <WriteButton variant="primary" onClick={() => setIsComposing(true)}>
      <Plus aria-hidden="true" /> New announcement
    </WriteButton>
  )

  return (
    <AppShell
      eyebrow="Communications"
      title={MODULE_LABELS.announcements}
      subtitle="Long-form institute notices, pinnable to portals"
      actions={create}
    >
      <Card>
        <CardHeader
          title="Recent"
          hint={listStateText(announcements, listTexts('announcements')) ?? 'Drafts, scheduled and published'}
        />
        <DataList
          list={announcements}
          things="announcements"
          columns={ANNOUNCEMENT_COLUMNS}
          rowHeight={56}
          onOpen={instituteId ? edit : undefined}
          actions={instituteId ? rowMenu : undefined}
          empty={{ icon: <Megaphone />, title: 'No announcements yet', action: create }}
        />
      </Card>
      {instituteId && isComposing && (
        <CreateAnnouncementDialog instituteId={instituteId} onClose={() => setIsComposing(false)} />
      )}
      {instituteId && edited && (
        <EditAnnouncementDialog
          instituteId={instituteId}
          // Use the current version, but keep the dialog open if a colleague archives the announcement.
          announcement={announcements.items.find(({ id }) => id === edited.id) ?? edited}
          onClose={() => setEdited(null)}
        />
      )}
    </AppShell>
  )
})
