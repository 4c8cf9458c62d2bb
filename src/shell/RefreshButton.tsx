import { RefreshCw } from 'lucide-react'
import type { ButtonProps } from './kit/Button.tsx'
import { TaskButton } from './TaskButton.tsx'

interface RefreshButtonProps extends Pick<ButtonProps, 'size' | 'disabled' | 'children'> {
  /** The `refetch` of a query. */
  onRefresh: () => Promise<{ error: Error | null }>
  /** For a failure that gives no reason. */
  failed?: string
}

/** Busy only for whoever pressed it: what is read again by itself would make it flicker. */
export function RefreshButton({
  onRefresh,
  failed = 'Failed to refresh',
  children = 'Refresh',
  ...button
}: RefreshButtonProps) {
  async function refresh() {
    const { error } = await onRefresh()
    // What was there before stays, and looks as if it were new.
    if (error) throw error
  }
  return (
    <TaskButton {...button} variant="outline" icon={<RefreshCw aria-hidden="true" />} run={refresh} failed={failed}>
      {children}
    </TaskButton>
  )
}
