import { type NavigateOptions, useNavigate, useSearch } from '@tanstack/react-router'
import { SearchX } from 'lucide-react'
import { useEffect, useMemo, useRef } from 'react'
import { wordLabel } from '../../../core/format/words.ts'
import { useTextFactor } from '../../appearance/textSize.tsx'
import { usePhone } from '../useMediaQuery.ts'
import { type DataRow, DataTable, type DataTableProps } from './DataTable.tsx'
import { ListPanel, type ListPanelProps } from './ListPanel.tsx'
import { ListSkeleton } from './ListSkeleton.tsx'
import type { ListRows } from './listRows.ts'
import { listTexts } from './listStateText.ts'
import { scrollToStart } from './scrollArea.ts'
import { widthNeeded } from './tableWidth.ts'
import { useCards } from './useCards.ts'
import { usePreloadedRow } from './usePreloadedRow.ts'

interface DataListProps<Row extends DataRow>
  extends Omit<DataTableProps<Row>, 'label' | 'rows' | 'pages'>,
    Pick<ListPanelProps<Row>, 'things' | 'texts' | 'empty'> {
  /** From `useListRows` or `useLongListRows`. */
  list: ListRows<Row>
  /** The page that a row leads to. */
  link?: (row: Row) => NavigateOptions
  /** Index of the row to which the list scrolls on phones. */
  startRow?: number
}

/**
 * A whole list. Shows its rows as a table or, where there is little room, as cards. Without rows, it shows why there
 * are none.
 */
export function DataList<Row extends DataRow>(props: DataListProps<Row>) {
  const { list, things, texts, empty, link, startRow = 0, ...table } = props
  const navigate = useNavigate()
  const follow = useMemo(() => link && ((row: Row) => void navigate(link(row))), [link, navigate])
  const preloading = usePreloadedRow(list.items, link)
  const box = useRef<HTMLDivElement>(null)
  const filters = useSearch({ strict: false })
  const cardHeight = (table.cardHeight ?? 0) * useTextFactor()
  const areCards = useCards(widthNeeded(table))
  const top = usePhone() ? startRow * cardHeight : 0

  // After a change of filters, show the first rows, wherever the old ones were scrolled to.
  useEffect(() => {
    const rows = box.current?.querySelector('.tv-table-wrap, .tv-directory, .tv-data-cards')
    if (rows) scrollToStart(rows, top)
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
          areCards={areCards}
        />
      }
    >
      {(rows) => (
        <div {...preloading} ref={box}>
          <DataTable onOpen={follow} {...table} label={wordLabel(things)} rows={rows} pages={list.pages} />
        </div>
      )}
    </ListPanel>
  )
}
