import { RotateCcw, Trash2 } from 'lucide-react'
import { appendAdminAuditLog } from '../../core/auditLog.ts'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import { counted } from '../../core/format/counted.ts'
import { formatShortDate } from '../../core/format/dates.ts'
import { isListKnown } from '../../core/listState.ts'
import { adminQueryRoots } from '../../core/query/keys.ts'
import {
  purgeRecycleItem,
  type RecycleItem,
  recycleDaysLeft,
  restoreRecycleItem,
  useRecycleBinQuery,
} from '../../data/administration/recycleBin.ts'
import { useMemberNames } from '../../data/administration/useMemberNames.ts'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { useMovedRows } from '../../shell/kit/lists/useMovedRows.ts'
import { useWrite } from '../../shell/writes/useWrite.ts'
import './storage.css'

const TEXTS = {
  loading: 'Loading recycle bin…',
  empty: 'Recycle bin is empty',
  needsInstitute: 'Select an active institute to load recycle bin items',
  forbidden: 'You do not have access to the recycle bin for this institute',
  error: 'Failed to load recycle bin items',
}

export const RecycleBinPanel = institutePage({}, function RecycleBinPanel({ instituteId }) {
  const items = useListRows(useRecycleBinQuery(instituteId))
  const names = useMemberNames(instituteId)
  const around = useMovedRows<HTMLUListElement>(items.items.map(({ id }) => id))

  return (
    <Card>
      <CardHeader
        title="Recycle Bin"
        hint="Restore and purge deleted items"
        action={<Badge>{isListKnown(items) ? counted(items.countText, 'item') : '…'}</Badge>}
      />
      <ListPanel list={items} things="recycle bin items" texts={TEXTS} empty={{ icon: <Trash2 /> }}>
        {(rows) => (
          <ul ref={around} className="tv-recycle-bin">
            {rows.map((item) => (
              <RecycleLine
                key={item.id}
                item={{ ...item, deletedBy: names.get(item.deletedByUserId) ?? item.deletedBy }}
              />
            ))}
          </ul>
        )}
      </ListPanel>
    </Card>
  )
})

function RecycleLine({ item }: { item: RecycleItem }) {
  const { id, module, title, subtitle, deletedAt, deletedBy } = item
  const { user } = useAuth()
  // The restored item and its related records may belong to any module, so refresh all.
  const restoring = useWrite(...Object.values(adminQueryRoots))
  const purging = useWrite('storage')
  const daysLeft = recycleDaysLeft(deletedAt)

  const note = (action: string, status: string) =>
    appendAdminAuditLog({ user: user?.name || 'Admin', action, target: title, module: 'Storage', status })

  async function restore() {
    await restoreRecycleItem(id)
    note('Restored from recycle bin', 'info')
  }

  async function purge() {
    await purgeRecycleItem(id)
    note('Permanently deleted from recycle bin', 'warning')
  }

  return (
    <li className="tv-recycle-bin__item">
      <div className="tv-recycle-bin__text">
        <p className="tv-strong tv-truncate">{title}</p>
        <p className="tv-muted tv-text-tiny">
          {[module, subtitle, `deleted by ${deletedBy}`, formatShortDate(deletedAt)].filter(Boolean).join(' · ')}
        </p>
      </div>
      <Badge tone={daysLeft <= 7 ? 'warning' : 'neutral'}>{daysLeft}d left</Badge>
      <div className="tv-btn-group">
        <Button
          type="button"
          size="sm"
          variant="outline"
          loading={restoring.busy}
          disabled={purging.busy}
          onClick={() =>
            void restoring.write(restore, {
              done: `Restored “${title}” to ${module}`,
              failed: 'Failed to restore item',
            })
          }
        >
          {!restoring.busy && <RotateCcw aria-hidden="true" />} Restore
        </Button>
        <Button
          type="button"
          size="sm"
          variant="danger"
          loading={purging.busy}
          disabled={restoring.busy}
          onClick={() =>
            void purging.write(purge, { done: `Permanently deleted “${title}”`, failed: 'Failed to purge item' })
          }
        >
          {!purging.busy && <Trash2 aria-hidden="true" />} Delete forever
        </Button>
      </div>
    </li>
  )
}
