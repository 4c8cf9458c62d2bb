import { ClipboardCheck } from 'lucide-react'
import { useMemo, useState } from 'react'
import type { MarksBucket, MarksEntryItem } from '../../data/assessment/marks.ts'
import { CascadingFiltersMenu } from '../../shell/kit/filters/CascadingFiltersMenu.tsx'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import { ToolbarSpacer } from '../../shell/kit/filters/ToolbarSpacer.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import { LoadMore } from '../../shell/kit/lists/LoadMore.tsx'
import type { ListRows } from '../../shell/kit/lists/listRows.ts'
import { usePhone } from '../../shell/kit/useMediaQuery.ts'
import { AddressSearchInput } from '../../shell/search/AddressSearchInput.tsx'
import { MarksSheetDialog } from './MarksSheetDialog.tsx'
import { marksColumns } from './marksColumns.tsx'
import { type KnownChoices, type MarksFilters, marksFilterGroups } from './marksFilters.ts'

const TEXTS: Record<MarksBucket, { heading: string; empty: string; hint: string }> = {
  waiting: {
    heading: 'Waiting for teachers',
    empty: 'Nothing waiting',
    hint: 'All teachers in this filter have submitted or been published.',
  },
  ready: {
    heading: 'Ready for review — Approve, Reject, or Return',
    empty: 'Nothing ready for review',
    hint: 'When teachers submit marks, they appear here for you to Approve, Reject, or Return.',
  },
  published: {
    heading: 'Published marks (locked)',
    empty: 'No published marks yet',
    hint: 'Approve from “Ready for review” to share with students and parents.',
  },
}

interface MarksListProps {
  filters: MarksFilters
  setFilters: (changes: Partial<MarksFilters>) => void
  /** All loaded sheets, including those hidden by the filters. The filter menus offer the values of these sheets. */
  all: readonly MarksEntryItem[]
  /** All values to filter by, if not all sheets are loaded. */
  known?: KnownChoices
  list: ListRows<MarksEntryItem>
}

export function MarksList({ all, known, list, filters, setFilters }: MarksListProps) {
  const [opened, setOpened] = useState<MarksEntryItem | null>(null)
  const isPhone = usePhone()
  const { bucket } = filters
  const { heading, empty, hint } = TEXTS[bucket]
  const columns = useMemo(() => marksColumns(bucket, setOpened), [bucket])

  return (
    <>
      <PageToolbar>
        <h2 className="tv-marks-heading">{heading}</h2>
        <ToolbarSpacer />
        <AddressSearchInput placeholder="Teacher or subject…" value={filters.q} onSearch={(q) => setFilters({ q })} />
        <CascadingFiltersMenu groups={marksFilterGroups(all, filters, setFilters, known)} />
      </PageToolbar>
      <DataList
        list={list}
        things="marks"
        columns={columns}
        rowHeight={40}
        // On phones, the values below the subject take two lines.
        cardHeight={isPhone ? 84 : 66}
        onOpen={setOpened}
        empty={{
          icon: <ClipboardCheck />,
          title: empty,
          hint,
          // No loaded sheet matches the filters, but sheets on later pages may, so load those too.
          action: list.pages?.hasNextPage && <LoadMore pages={list.pages} byItself />,
        }}
      />
      {opened && (
        <MarksSheetDialog
          key={opened.id}
          row={opened}
          onSubmitted={() => setFilters({ bucket: 'ready' })}
          onClose={() => setOpened(null)}
        />
      )}
    </>
  )
}
