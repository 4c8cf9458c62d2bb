/*
 * Runs the shared marks page on sheets kept on this device instead of sheets from a server. The
 * sheets are converted once to the shape of the shared components, then split into three buckets
 * for the figures and filtered for the table. The bucket is part of the filter state, so choosing
 * a figure also changes the table and its columns. Opening a row shows its scores in a dialog with
 * nothing but a close button; the view writes no marks back.
 */
import { useMemo, useState } from 'react'
import { MarksFigures } from '../../assessment/marks/MarksFigures.tsx'
import { marksColumns, sheetOwner } from '../../assessment/marks/marksColumns.tsx'
import {
  filterMarksEntries,
  MARKS_FILTERS,
  type MarksFilters,
  marksFilterGroups,
} from '../../assessment/marks/marksFilters.ts'
import { ScoresTable } from '../../assessment/marks/ScoresTable.tsx'
import { formatNumber } from '../../core/format/numbers.ts'
import { isInBucket, type MarksBucket, type MarksEntryItem } from '../../data/assessment/marks.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { EmptyState } from '../../shell/kit/EmptyState.tsx'
import { SearchInput } from '../../shell/kit/fields/SearchInput.tsx'
import { CascadingFiltersMenu } from '../../shell/kit/filters/CascadingFiltersMenu.tsx'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import { DataTable } from '../../shell/kit/lists/DataTable.tsx'
import type { ListRows } from '../../shell/kit/lists/listRows.ts'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { Modal } from '../../shell/kit/panels/Modal.tsx'
import { type LocalMarksSheet, loadMarksEntries } from './device/marksSheets.ts'
import '../../assessment/marks/marks.css'

/**
 * Converts a local sheet to the type that the marks page expects. Classes and subjects have only names here, so their
 * ids stay empty.
 */
const toMarksEntryItem = ({ students, ...sheet }: LocalMarksSheet): MarksEntryItem => ({
  ...sheet,
  name: `${sheet.subject}, ${sheet.classGrade} ${sheet.section}`,
  instituteId: '',
  academicYearId: '',
  classId: '',
  sectionId: '',
  subjectId: '',
  hasParts: false,
  students: students.map((student) => ({
    ...student,
    enrollmentId: student.studentId,
    internalMarks: null,
    externalMarks: null,
  })),
})

/**
 * Wraps an array in the form of a loaded list, because the figures expect the state of a request.
 * The data is already in memory, so there is never an error or a loading phase, and the status
 * depends only on whether the array has items.
 */
const listOf = (items: MarksEntryItem[]): ListRows<MarksEntryItem> => ({
  status: items.length > 0 ? 'ready' : 'empty',
  items,
  errorMessage: null,
  rowsValid: true,
  passThrough: false,
  countText: formatNumber(items.length),
  isChanging: false,
  // Does nothing, as there is no request to repeat.
  refetch: () => {},
})

/** The marks page with the sheets stored on this device. */
function MarksSheetsView() {
  // The arrow function delays reading and converting until the first render and keeps them from
  // running again. The array then stays the same object, which the memo below depends on.
  const [sheets] = useState(() => loadMarksEntries().map(toMarksEntryItem))
  // Starts from the shared defaults but opens on the sheets that are ready.
  const [filters, setFilters] = useState<MarksFilters>({ ...MARKS_FILTERS, bucket: 'ready' })
  // Holds the whole sheet, so the dialog needs no lookup. Null means that it is closed.
  const [opened, setOpened] = useState<MarksEntryItem | null>(null)
  // Merges the changes into the filters of the current render. Changes that belong together should
  // go into one call, because a second call in the same event starts from the same old filters and
  // replaces the first.
  const change = (changes: Partial<MarksFilters>) => setFilters({ ...filters, ...changes })
  // Selects from all sheets, without the search text or other filters, so the figures keep their
  // totals while the user narrows the table.
  const listIn = (bucket: MarksBucket) => listOf(sheets.filter((sheet) => isInBucket(bucket, sheet)))
  // The filter menu also takes its choices from the chosen bucket's list here, not from the
  // filtered rows. An option therefore stays available after another filter has hidden its rows.
  const lists = { waiting: listIn('waiting'), ready: listIn('ready'), published: listIn('published') }
  // Filtering runs again only when a filter changes; opening or closing the dialog reuses the
  // result.
  const found = useMemo(() => filterMarksEntries(sheets, filters), [sheets, filters])

  return (
    <PageStack>
      <MarksFigures lists={lists} bucket={filters.bucket} onBucket={(bucket) => change({ bucket })} />
      <Card>
        <PageToolbar>
          <SearchInput
            placeholder="Search teacher, subject, exam…"
            value={filters.q}
            onChange={({ target }) => change({ q: target.value })}
          />
          <CascadingFiltersMenu groups={marksFilterGroups(lists[filters.bucket].items, filters, change)} />
        </PageToolbar>
        {found.length === 0 ? (
          <EmptyState title="No sheets found" hint="Try another search or filter." />
        ) : (
          <DataTable
            label="Marks sheets"
            rows={found}
            columns={marksColumns(filters.bucket, setOpened)}
            onOpen={setOpened}
            rowHeight={40}
            cardHeight={66}
          />
        )}
      </Card>
      {opened && (
        <Modal
          open
          size="lg"
          title={opened.subject}
          subtitle={sheetOwner(opened)}
          onClose={() => setOpened(null)}
          footer={
            <Button type="button" onClick={() => setOpened(null)}>
              Close
            </Button>
          }
        >
          <ScoresTable sheet={opened} />
        </Modal>
      )}
    </PageStack>
  )
}

export { MarksSheetsView as component }
