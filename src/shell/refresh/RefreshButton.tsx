import { RefreshCw } from 'lucide-react'
import type { ButtonProps } from '../kit/Button.tsx'
import { TaskButton } from '../writes/TaskButton.tsx'

interface RefreshButtonProps extends Pick<ButtonProps, 'size' | 'disabled' | 'children'> {
  /** The `refetch` of a query. */
  onRefresh: () => Promise<{ error: Error | null }>
  /** Error message for a failure that gives no reason. */
  failed?: string
}

/** Shows a spinner only after a click: with every automatic refetch it would flicker. */
export function RefreshButton({
  onRefresh,
  failed = 'Failed to refresh',
  children = 'Refresh',
  ...button
}: RefreshButtonProps) {
  async function refresh() {
    const { error } = await onRefresh()
    // The old data stays on screen and would look refreshed, so report the error.
    if (error) throw error
  }
  return (
    <TaskButton {...button} variant="outline" icon={<RefreshCw aria-hidden="true" />} run={refresh} failed={failed}>
      {children}
    </TaskButton>
  )
}
