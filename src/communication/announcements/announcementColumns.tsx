import { Eye, Megaphone, Pin } from 'lucide-react'
import { formatNumber } from '../../core/format/numbers.ts'
import type { AnnouncementListItem } from '../../data/notifications/announcements.ts'
import { IconChip } from '../../shell/frame/IconChip.tsx'
import { Age } from '../../shell/kit/Age.tsx'
import { Badge, type BadgeTone } from '../../shell/kit/Badge.tsx'
import { CellLines } from '../../shell/kit/lists/CellLines.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'

const STATUS_BADGES: Record<string, { label: string; tone: BadgeTone }> = {
  draft: { label: 'Draft', tone: 'warning' },
  scheduled: { label: 'Scheduled', tone: 'info' },
}
const PUBLISHED = { label: 'Published', tone: 'success' } as const

export const ANNOUNCEMENT_COLUMNS: DataColumn<AnnouncementListItem>[] = [
  {
    head: 'Announcement',
    cell: ({ title, author, audience, pinned }) => (
      <div className="tv-row tv-row--nowrap">
        <IconChip icon={pinned ? Pin : Megaphone} size="sm" variant="module" />
        <CellLines more={[`${author} · ${audience}`]}>
          <strong className="tv-strong">{title}</strong>
          {pinned && <span className="tv-visually-hidden"> (pinned)</span>}
        </CellLines>
      </div>
    ),
    least: 17,
  },
  {
    head: 'Views',
    cell: ({ views, status }) =>
      status === 'published' ? (
        <span className="tv-row tv-row--nowrap tv-number">
          <Eye aria-hidden="true" size={14} /> {formatNumber(views)}
        </span>
      ) : (
        '—'
      ),
    width: '12%',
  },
  { head: 'When', cell: ({ when, publishedAt }) => <Age time={publishedAt} label={when} />, width: '26%' },
  {
    head: 'Status',
    cell: ({ status }) => {
      const { label, tone } = STATUS_BADGES[status] ?? PUBLISHED
      return <Badge tone={tone}>{label}</Badge>
    },
    width: '16%',
    phone: 'badge',
  },
]
