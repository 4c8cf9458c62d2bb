/*
 * Shows an institute's diary days as a list, with counts above it and a dialog for the opened day.
 * The query result passes through `useListRows`, which gets the order by submission, and the list
 * and the counts both use the outcome. Opening a row and pressing its button lead to the same
 * callback, which stores the id of the day, and the dialog is rendered from that id.
 */
import { NotebookPen } from 'lucide-react'
import { useCallback, useState } from 'react'
import { formatShortDate } from '../core/format/dates.ts'
import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import { type DiaryDayItem, useDiaryDaysQuery } from '../data/diary.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { Button } from '../shell/kit/Button.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { DataList } from '../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../shell/kit/lists/DataTable.tsx'
import { useListRows } from '../shell/kit/lists/listRows.ts'
import { PageStack } from '../shell/kit/PageStack.tsx'
import { DiaryCounts } from './DiaryCounts.tsx'
import { DiaryDayDialog } from './DiaryDayDialog.tsx'
import { DiaryStatusBadge } from './DiaryStatusBadge.tsx'
import { diaryScopeLabel, inOrderOfSubmission } from './diaryWording.ts'
import { MissingDiaries } from './MissingDiaries.tsx'

/**
 * Defined outside the component, so the list gets the same array on each render.
 */
const columns: DataColumn<DiaryDayItem>[] = [
  { head: 'Diary date', cell: ({ date }) => formatShortDate(date), phone: 'plain' },
  { head: 'Status', cell: (day) => <DiaryStatusBadge day={day} />, phone: 'badge' },
  { head: 'Teacher', cell: ({ teacherName }) => teacherName || '—', width: '28%', phone: 'title' },
  { head: 'Scope', cell: ({ scope }) => diaryScopeLabel(scope), phone: 'hidden' },
  { head: 'Entries', cell: ({ rows }) => rows.length, align: 'right', phone: 'hidden' },
]

export const component = institutePage({}, function DiaryPage({ instituteId }) {
  const days = useListRows(useDiaryDaysQuery(instituteId), inOrderOfSubmission)
  // Holds the id and not the day itself, so an open dialog shows the current row after the list is
  // reloaded.
  const [openId, setOpenId] = useState<string | null>(null)
  // Has no dependencies because React keeps state setters stable. `viewButton` therefore stays the
  // same function between renders too.
  const view = useCallback(({ id }: DiaryDayItem) => setOpenId(id), [])
  const viewButton = useCallback(
    (day: DiaryDayItem) => (
      <Button type="button" size="sm" onClick={() => view(day)}>
        View
      </Button>
    ),
    [view],
  )
  // Undefined when nothing is open or when the day is no longer in the list. In both cases no
  // dialog is rendered.
  const open = days.items.find(({ id }) => id === openId)

  // The counts and the missing diaries appear while loading or when there are days, so an empty or
  // failed list stands alone. The counts get null while loading, which they show as dots.
  return (
    <AppShell
      eyebrow="Academics"
      title={MODULE_LABELS.diary}
      subtitle="Teacher submits · Admin view only (no add, edit, or delete)"
    >
      <PageStack>
        {(days.items.length > 0 || days.status === 'loading') && (
          <div className="tv-stack tv-stack--tight">
            <DiaryCounts days={days.status === 'loading' ? null : days.items} />
            <MissingDiaries instituteId={instituteId} />
          </div>
        )}
        <Card>
          <DataList
            list={days}
            things="diary days"
            texts={{ forbidden: 'You do not have access to diary for this institute' }}
            columns={columns}
            rowHeight={48}
            cardHeight={66}
            onOpen={view}
            actions={viewButton}
            empty={{
              icon: <NotebookPen />,
              title: 'No diary days yet',
              hint: 'Submitted and draft teacher diary days from Harbelle appear here for viewing only.',
            }}
          />
        </Card>
      </PageStack>
      {open && <DiaryDayDialog day={open} onClose={() => setOpenId(null)} />}
    </AppShell>
  )
})
