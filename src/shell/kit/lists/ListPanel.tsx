import { Building2, CloudAlert, Lock } from 'lucide-react'
import type { ReactNode } from 'react'
import { useInstituteContext } from '../../../core/institute/InstituteContext.tsx'
import { InstituteChoice } from '../../institute/InstituteChoice.tsx'
import { Button } from '../Button.tsx'
import { EmptyState, type EmptyStateProps } from '../EmptyState.tsx'
import { ListSkeleton } from './ListSkeleton.tsx'
import type { ListRows } from './listRows.ts'
import { type ListTexts, listStateText, listTexts } from './listStateText.ts'

export interface ListPanelProps<Row> {
  /** From `useListRows` or `useLongListRows`, or as much as is known of it. */
  list: Pick<ListRows<Row>, 'status' | 'items' | 'errorMessage'> & Partial<ListRows<Row>>
  /** What the rows are, in the plural and in lower case: "students". */
  things: string
  /** Sentences that read better in the screen's own words. */
  texts?: Partial<ListTexts>
  /** The panel of an empty list, where it has more to say than "No students yet". */
  empty?: Partial<EmptyStateProps>
  /** Where the list does not know itself how to be read again. */
  onRetry?: () => void
  /** Stands for what is on its way, where that is no list of lines. */
  skeleton?: ReactNode
  /** Missing where the panel only tells why there are no rows. */
  children?: (rows: Row[]) => ReactNode
}

/**
 * Shows a list in whatever state it is in, so that every screen says the same about the same situation. Rows of the
 * filters before answer to nothing, and give way to a skeleton when the new ones are slow.
 */
export function ListPanel<Row>(props: ListPanelProps<Row>) {
  const { isChanging = false } = props.list
  return (
    <div className="tv-changing-rows">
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

/** What stands for a message where the service gives none. */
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
  // No list can load before it is known whose it is.
  const retry = status === 'error' ? reload : onRetry
  return (
    <Button type="button" onClick={() => void retry()}>
      Try again
    </Button>
  )
}
