import { Building2, CloudAlert, Inbox, Lock } from 'lucide-react'
import type { ReactNode } from 'react'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import type { ListViewState } from '../../core/listState.ts'
import { InstituteChoice } from '../institute/InstituteChoice.tsx'
import { Button } from './Button.tsx'
import { EmptyState, type EmptyStateProps } from './EmptyState.tsx'
import { ListSkeleton } from './ListSkeleton.tsx'
import { type ListTexts, listStateText, listTexts } from './listStateText.ts'

export interface ListPanelProps<Row> {
  list: Pick<ListViewState<Row>, 'status' | 'items' | 'errorMessage'>
  /** What the rows are, in the plural and in lower case: "students". */
  things: string
  /** Sentences that read better in the screen's own words. */
  texts?: Partial<ListTexts>
  /** The panel of an empty list, where it has more to say than "No students yet". */
  empty?: EmptyStateProps
  onRetry?: () => void
  children: (rows: Row[]) => ReactNode
}

/** Shows a list in whatever state it is in, so that every screen says the same about the same situation. */
export function ListPanel<Row>({ list, things, texts, empty, onRetry, children }: ListPanelProps<Row>) {
  const sentences = { ...listTexts(things), ...texts }
  const text = listStateText(list, sentences)
  switch (list.status) {
    case 'loading':
      return <ListSkeleton label={text} />
    case 'error':
      return (
        <div role="alert">
          <EmptyState icon={<CloudAlert />} title={text} action={onRetry && <RetryButton onRetry={onRetry} />} />
        </div>
      )
    case 'forbidden':
      return (
        <EmptyState
          icon={<Lock />}
          title={text}
          hint={
            <>
              {list.errorMessage}
              {list.errorMessage && <br />}
              Ask an administrator of your institute for access.
            </>
          }
        />
      )
    case 'needs_institute':
      return <EmptyState icon={<Building2 />} title={text} action={<InstituteChoice />} />
    case 'empty':
      return <EmptyState icon={<Inbox />} title={text} {...empty} />
    case 'ready':
    case 'demo':
      return children(list.items)
  }
}

function RetryButton({ onRetry }: { onRetry: () => void }) {
  const { status, reload } = useInstituteContext()
  // No list can load before it is known whose it is.
  return (
    <Button type="button" onClick={status === 'error' ? () => void reload() : onRetry}>
      Try again
    </Button>
  )
}
