import { RefreshCw } from 'lucide-react'
import { useState } from 'react'
import { Button } from '../shell/kit/Button.tsx'
import { useFailureToast } from '../shell/toast/useFailureToast.ts'

interface RefreshButtonProps {
  /** The `refetch` of a query. */
  onRefresh: () => Promise<{ error: Error | null }>
}

/** Busy only for whoever pressed it: what is read again by itself would make it flicker. */
export function RefreshButton({ onRefresh }: RefreshButtonProps) {
  const toastFailure = useFailureToast()
  const [busy, setBusy] = useState(false)

  async function refresh() {
    setBusy(true)
    const { error } = await onRefresh()
    setBusy(false)
    // What was there before stays, and looks as if it were new.
    if (error) toastFailure(error, 'Failed to refresh')
  }

  return (
    <Button type="button" variant="outline" loading={busy} onClick={() => void refresh()}>
      {!busy && <RefreshCw aria-hidden="true" />} Refresh
    </Button>
  )
}
