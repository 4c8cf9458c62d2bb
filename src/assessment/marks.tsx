import { BellRing, CheckCheck, Plus } from 'lucide-react'
import { useState } from 'react'
import { isOpenToRole } from '../core/access/permissions.ts'
import { counted } from '../core/format/counted.ts'
import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import type { MarksBucket } from '../data/assessment/marks.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { WriteButton } from '../shell/writes/WriteButton.tsx'
import { ApproveAllDialog } from './marks/ApproveAllDialog.tsx'
import { MarksFigures } from './marks/MarksFigures.tsx'
import { MarksList } from './marks/MarksList.tsx'
import { listPendingMarksTeachers } from './marks/marksFigures.ts'
import { MARKS_FILTERS, type MarksFilters } from './marks/marksFilters.ts'
import { NewSheetDialog } from './marks/NewSheetDialog.tsx'
import { ReminderDialog } from './marks/ReminderDialog.tsx'
import { isFullyLoaded, loadedCountText, useMarksSheets } from './marks/useMarksSheets.ts'
import './marks/marks.css'

const isBucket = (text: string): text is MarksBucket => ['waiting', 'ready', 'published'].includes(text)

export const component = institutePage(MARKS_FILTERS, function MarksPage({ instituteId, filters: given, setFilters }) {
  const [open, setOpen] = useState<'sheet' | 'reminder' | 'approval' | null>(null)
  const filters: MarksFilters = { ...given, bucket: isBucket(given.bucket) ? given.bucket : 'ready' }
  const { all, loaded, known, shown } = useMarksSheets(instituteId, filters, open === 'reminder')
  const late = listPendingMarksTeachers(all.waiting.items)
  const remind = () => setOpen('reminder')
  const close = () => setOpen(null)
  const lists = Object.values(all)
  const entries = loadedCountText(
    lists,
    lists.reduce((sum, { items }) => sum + items.length, 0),
  )
  const mayOpenExams = isOpenToRole('/exams')
  const purpose = instituteId ? 'Create / edit / submit / approve' : 'Read-only'

  return (
    <AppShell
      eyebrow="Academics"
      title={MODULE_LABELS.marks}
      subtitle={`${purpose} · ${counted(entries, 'entry', 'entries')}`}
      actions={
        instituteId && (
          <>
            {mayOpenExams && (
              <WriteButton
                variant={filters.bucket === 'ready' ? 'default' : 'primary'}
                onClick={() => setOpen('sheet')}
              >
                <Plus aria-hidden="true" /> New mark entry
              </WriteButton>
            )}
            {(late.length > 0 || all.waiting.status === 'loading') && (
              <WriteButton disabled={late.length === 0} onClick={remind}>
                <BellRing aria-hidden="true" /> Alert pending teachers{' '}
                {isFullyLoaded(all.waiting) && `(${late.length})`}
              </WriteButton>
            )}
            {filters.bucket === 'ready' && (
              <WriteButton
                variant="primary"
                disabled={shown.items.length === 0 || !isFullyLoaded(all.ready)}
                title={all.ready.pages?.hasNextPage ? 'Load all pages before approving every ready sheet' : undefined}
                onClick={() => setOpen('approval')}
              >
                <CheckCheck aria-hidden="true" /> Approve all ready ({isFullyLoaded(all.ready) ? shown.countText : '…'})
              </WriteButton>
            )}
          </>
        )
      }
    >
      <MarksFigures
        lists={all}
        bucket={filters.bucket}
        onBucket={(bucket) => setFilters({ bucket })}
        onRemind={instituteId && late.length > 0 ? remind : undefined}
      />
      {!mayOpenExams && (
        <p className="tv-marks-notice">
          To see the names of exams and add marks sheets, your role needs access to Exams. Your principal or
          administrator can give you access.
        </p>
      )}
      <Card>
        <MarksList all={loaded} known={known} list={shown} filters={filters} setFilters={setFilters} />
      </Card>
      {instituteId && open === 'sheet' && (
        <NewSheetDialog
          instituteId={instituteId}
          onSaved={(isSubmitted) => setFilters({ bucket: isSubmitted ? 'ready' : 'waiting' })}
          onClose={close}
        />
      )}
      {open === 'approval' && <ApproveAllDialog ready={shown.items} onClose={close} />}
      {open === 'reminder' && <ReminderDialog waiting={all.waiting} onClose={close} />}
    </AppShell>
  )
})
