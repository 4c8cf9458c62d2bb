import { BellRing, CheckCheck, Plus } from 'lucide-react'
import { useState } from 'react'
import { counted } from '../core/format/counted.ts'
import { MODULE_LABELS } from '../core/pageLabels.ts'
import { useMarksEntriesInfiniteQuery } from '../data/marks.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { useLongListRows } from '../shell/kit/lists/listRows.ts'
import { WriteButton } from '../shell/WriteButton.tsx'
import { ApproveAllDialog } from './marks/ApproveAllDialog.tsx'
import { MarksFigures } from './marks/MarksFigures.tsx'
import { MarksList } from './marks/MarksList.tsx'
import { filterMarksEntries, listPendingMarksTeachers, MARKS_FILTERS } from './marks/marksFigures.ts'
import { NewSheetDialog } from './marks/NewSheetDialog.tsx'
import { ReminderDialog } from './marks/ReminderDialog.tsx'
import './marks/marks.css'

export const component = institutePage(MARKS_FILTERS, function MarksPage({ instituteId, filters, setFilters }) {
  const [open, setOpen] = useState<'sheet' | 'reminder' | 'approval' | null>(null)
  const query = useMarksEntriesInfiniteQuery(instituteId)
  const all = useLongListRows(query)
  const shown = useLongListRows(query, (sheets) => filterMarksEntries(sheets, filters))
  const late = listPendingMarksTeachers(all.items)
  const remind = () => setOpen('reminder')
  const close = () => setOpen(null)
  const subtitle = `${instituteId ? 'Create / edit / submit / approve' : 'Read-only'} · ${counted(all.countText, 'entry', 'entries')}`

  return (
    <AppShell
      eyebrow="Academics"
      title={MODULE_LABELS.marks}
      subtitle={subtitle}
      actions={
        instituteId && (
          <>
            <WriteButton variant={filters.bucket === 'ready' ? 'default' : 'primary'} onClick={() => setOpen('sheet')}>
              <Plus aria-hidden="true" /> New mark entry
            </WriteButton>
            {(late.length > 0 || all.status === 'loading') && (
              <WriteButton disabled={late.length === 0} onClick={remind}>
                <BellRing aria-hidden="true" /> Alert pending teachers ({late.length || '…'})
              </WriteButton>
            )}
            {filters.bucket === 'ready' && (
              <WriteButton
                variant="primary"
                disabled={shown.items.length === 0 || query.hasNextPage}
                title={query.hasNextPage ? 'Load all pages before approving every ready sheet' : undefined}
                onClick={() => setOpen('approval')}
              >
                <CheckCheck aria-hidden="true" /> Approve all ready ({shown.countText})
              </WriteButton>
            )}
          </>
        )
      }
    >
      <MarksFigures
        list={all}
        bucket={filters.bucket}
        onBucket={(bucket) => setFilters({ bucket })}
        onRemind={instituteId && late.length > 0 ? remind : undefined}
      />
      <Card>
        <MarksList all={all.items} list={shown} filters={filters} setFilters={setFilters} />
      </Card>
      {instituteId && open === 'sheet' && (
        <NewSheetDialog
          instituteId={instituteId}
          sheets={all.items}
          onSaved={(isSubmitted) => setFilters({ bucket: isSubmitted ? 'ready' : 'waiting' })}
          onClose={close}
        />
      )}
      {open === 'approval' && <ApproveAllDialog ready={shown.items} onClose={close} />}
      {open === 'reminder' && <ReminderDialog sheets={all.items} onClose={close} />}
    </AppShell>
  )
})
