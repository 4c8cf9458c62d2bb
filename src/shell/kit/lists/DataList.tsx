import { type NavigateOptions, useNavigate, useSearch } from '@tanstack/react-router'
import { SearchX } from 'lucide-react'
import { useEffect, useMemo, useRef } from 'react'
import { wordLabel } from '../../../core/format/words.ts'
import { useTextFactor } from '../../textSize.tsx'
import { usePhone } from '../useMediaQuery.ts'
import { type DataRow, DataTable, type DataTableProps } from './DataTable.tsx'
import { ListPanel, type ListPanelProps } from './ListPanel.tsx'
import { ListSkeleton } from './ListSkeleton.tsx'
import type { ListRows } from './listRows.ts'
import { listTexts } from './listStateText.ts'
import { usePreloadedRow } from './usePreloadedRow.ts'

export interface DataListProps<Row extends DataRow>
  extends Omit<DataTableProps<Row>, 'label' | 'rows' | 'pages'>,
    Pick<ListPanelProps<Row>, 'things' | 'texts' | 'empty'> {
  /** From `useListRows` or `useLongListRows`. */
  list: ListRows<Row>
  /** The page that a row leads to. */
  link?: (row: Row) => NavigateOptions
  /** On phones: the row to scroll to, from 0. */
  startRow?: number
}

/** A whole list: its rows as a table or, on phones, as cards, and what stands there while it has none. */
export function DataList<Row extends DataRow>(props: DataListProps<Row>) {
  const { list, things, texts, empty, link, startRow = 0, ...table } = props
  const navigate = useNavigate()
  const follow = useMemo(() => link && ((row: Row) => void navigate(link(row))), [link, navigate])
  const preloading = usePreloadedRow(list.items, link)
  const box = useRef<HTMLDivElement>(null)
  const isScrolled = useRef(false)
  const filters = useSearch({ strict: false })
  const cardHeight = (table.cardHeight ?? 0) * useTextFactor()
  const top = usePhone() ? startRow * cardHeight : 0

  // Whoever filters anew looks for the first rows, wherever the old ones were scrolled to.
  useEffect(() => {
    // Scrolling has the browser lay out the whole page at once, for each letter of a search.
    if (!isScrolled.current && top === 0) return
    isScrolled.current = false
    box.current?.querySelector('.tv-table-wrap, .tv-directory')?.scrollTo({ top })
  }, [filters, top])

  return (
    <ListPanel
      list={list}
      things={things}
      texts={texts}
      empty={{ icon: <SearchX />, title: `No ${things} found`, ...empty }}
      skeleton={
        <ListSkeleton
          label={texts?.loading ?? listTexts(things).loading}
          rowHeight={table.rowHeight}
          cardHeight={table.cardHeight ?? 88}
        />
      }
    >
      {(rows) => (
        <div
          {...preloading}
          ref={box}
          onScrollCapture={() => {
            isScrolled.current = true
          }}
        >
          <DataTable onOpen={follow} {...table} label={wordLabel(things)} rows={rows} pages={list.pages} />
        </div>
      )}
    </ListPanel>
  )
}
