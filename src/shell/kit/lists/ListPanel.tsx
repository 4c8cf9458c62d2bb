import { Building2, CloudAlert, Lock } from 'lucide-react'
import type { ReactNode } from 'react'
import { useInstituteContext } from '../../../core/institute/InstituteContext.tsx'
import { isListKnown } from '../../../core/listState.ts'
import { InstituteChoice } from '../../institute/InstituteChoice.tsx'
import { SearchResult } from '../../search/SearchResult.tsx'
import { Button } from '../Button.tsx'
import { EmptyState, type EmptyStateProps } from '../EmptyState.tsx'
import { ListSkeleton } from './ListSkeleton.tsx'
import type { ListRows } from './listRows.ts'
import { type ListTexts, listStateText, listTexts } from './listStateText.ts'

export interface ListPanelProps<Row> {
  /** From `useListRows` or `useLongListRows`, or a part of it. */
  list: Pick<ListRows<Row>, 'status' | 'items' | 'errorMessage'> & Partial<ListRows<Row>>
  /** What the rows are, in the plural and in lower case: "students". */
  things: string
  /** Messages in the screen's own words, in place of the usual ones. */
  texts?: Partial<ListTexts>
  /** The panel of an empty list, where it has more to say than "No students yet". */
  empty?: Partial<EmptyStateProps>
  /** Loads the list again, where `list` has no `refetch`. */
  onRetry?: () => void
  /** Placeholder while loading, where the rows are not plain lines. */
  skeleton?: ReactNode
  /** Renders the rows. Not needed where the panel only explains why there are no rows. */
  children?: (rows: Row[]) => ReactNode
}

/**
 * Shows a list in any state, so that every screen words the same situation alike. While the rows of a new filter load,
 * the old ones can't be clicked, and give way to a skeleton if it takes long.
 */
export function ListPanel<Row>(props: ListPanelProps<Row>) {
  const { items, isChanging = false, countText, pages } = props.list
  // An empty list may still find rows on its next page.
  const isFound = isListKnown(props.list) && !(items.length === 0 && pages?.hasNextPage)
  return (
    <div className="tv-changing-rows">
      <SearchResult items={items} countText={isFound ? countText : '…'} />
      <div inert={isChanging}>
        <State {...props} />
      </div>
      {isChanging && (
        <div className="tv-changing-rows__skeleton">
          {props.skeleton ?? <ListSkeleton label={props.texts?.loading ?? listTexts(props.things).loading} />}
        </div>
      )}
    </div>
  )
}

/** Error messages that don't say why access is refused, so the panel leaves them out. */
const NO_REASONS = ['Forbidden', 'Request failed', 'Access denied']

function State<Row>({ list, things, texts, empty, onRetry = list.refetch, skeleton, children }: ListPanelProps<Row>) {
  const text = listStateText(list, { ...listTexts(things), ...texts })
  switch (list.status) {
    case 'loading':
      return skeleton ?? <ListSkeleton label={text} />
    case 'error':
      return (
        <div role="alert">
          <EmptyState icon={<CloudAlert />} title={text} action={onRetry && <RetryButton onRetry={onRetry} />} />
        </div>
      )
    case 'forbidden': {
      const reason = NO_REASONS.includes(list.errorMessage ?? '') ? null : list.errorMessage
      return (
        <EmptyState
          icon={<Lock />}
          title={text}
          hint={
            <>
              {reason}
              {reason && <br />}
              Ask an administrator of your institute for access.
            </>
          }
        />
      )
    }
    case 'needs_institute':
      return <EmptyState icon={<Building2 />} title={text} action={<InstituteChoice />} />
    case 'empty':
      return <EmptyState title={text} {...empty} />
    case 'ready':
    case 'demo':
      return children?.(list.items)
  }
}

function RetryButton({ onRetry }: { onRetry: () => unknown }) {
  const { status, reload } = useInstituteContext()
  // Without an institute no list can load, so load the institute first.
  const retry = status === 'error' ? reload : onRetry
  return (
    <Button type="button" onClick={() => void retry()}>
      Try again
    </Button>
  )
}
