import { type NavigateOptions, useNavigate } from '@tanstack/react-router'
import { SearchX } from 'lucide-react'
import { useMemo } from 'react'
import { wordLabel } from '../../core/format/words.ts'
import { ChangingRows } from './ChangingRows.tsx'
import { type DataRow, DataTable, type DataTableProps } from './DataTable.tsx'
import type { EmptyStateProps } from './EmptyState.tsx'
import { ListPanel, type ListPanelProps } from './ListPanel.tsx'
import { LoadMore } from './LoadMore.tsx'
import type { ListRows } from './listRows.ts'

export interface DataListProps<Row extends DataRow>
  extends Omit<DataTableProps<Row>, 'label' | 'rows' | 'footer'>,
    Pick<ListPanelProps<Row>, 'things' | 'texts'> {
  /** From `useListRows` or `useLongListRows`. */
  list: ListRows<Row>
  /** What a list without rows says: at least why, or what to do next. */
  empty: Partial<EmptyStateProps>
  /** The page that a row leads to. */
  link?: (row: Row) => NavigateOptions
}

/** A whole list: its rows as a table or, on phones, as cards, and what stands there while it has none. */
export function DataList<Row extends DataRow>({
  list,
  things,
  texts,
  empty,
  link,
  onOpen,
  ...table
}: DataListProps<Row>) {
  const navigate = useNavigate()
  const follow = useMemo(() => link && ((row: Row) => void navigate(link(row))), [link, navigate])
  return (
    <ChangingRows isChanging={list.isChanging} label={`Loading ${things}…`}>
      <ListPanel
        list={list}
        things={things}
        texts={texts}
        empty={{ icon: <SearchX />, title: `No ${things} found`, ...empty }}
        onRetry={() => void list.refetch()}
      >
        {(rows) => (
          <DataTable
            {...table}
            label={wordLabel(things)}
            rows={rows}
            onOpen={onOpen ?? follow}
            footer={list.pages && <LoadMore pages={list.pages} />}
          />
        )}
      </ListPanel>
    </ChangingRows>
  )
}
